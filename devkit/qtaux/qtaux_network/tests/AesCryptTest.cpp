#include "AesCrypt.h"
#include "LogCapture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

class AesCryptTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // Vector F.5.6 of NIST SP 800-38A.
    void decryptsStandardCounterMode() {
        const QByteArray key =
            QByteArray::fromHex("603deb1015ca71be2b73aef0857d77811f352c073b6108d72d9810a30914dff4");
        const QByteArray data = QByteArray::fromHex("f0f1f2f3f4f5f6f7f8f9fafbfcfdfeff"
                                                    "601ec313775789a5b7a7f504bbf3d228"
                                                    "f443e3ca4d62b59aca84e990cacaf5c5");
        QCOMPARE(AesCrypt().decrypt(data, key).toHex(),
                 "6bc1bee22e409f96e93d7e117393172aae2d8a571e03ac9c9eb76fac45af8e51"_ba);
    }

    void neverEncryptsTheSameWayTwice() {
        const QByteArray key = AesCrypt::generateCryptKey();
        QCOMPARE(key.size(), 32);
        QVERIFY(key != AesCrypt::generateCryptKey());
        AesCrypt crypt;
        QVERIFY(crypt.setPaddingEnabled(false));
        const QByteArray data = "voice"_ba;
        const QByteArray first = crypt.encrypt(data, key);
        const QByteArray second = crypt.encrypt(data, key);
        QCOMPARE(first.size(), data.size() + 16);
        QVERIFY(first.left(16) != second.left(16));
        QCOMPARE(crypt.decrypt(first, key), data);
        QCOMPARE(crypt.decrypt(second, key), data);
    }

    // Vector F.5.5 of NIST SP 800-38A.
    void encryptsInPlaceWithAGivenCounterBlock() {
        const QByteArray key =
            QByteArray::fromHex("603deb1015ca71be2b73aef0857d77811f352c073b6108d72d9810a30914dff4");
        const QByteArray iv = QByteArray::fromHex("f0f1f2f3f4f5f6f7f8f9fafbfcfdfeff");
        QByteArray output = QByteArray(16, ' ') + QByteArray::fromHex("6bc1bee22e409f96e93d7e117393172a");
        QVERIFY(AesCrypt().encrypt(QByteArrayView(output).sliced(16), key, iv.constData(), output.data()));
        QCOMPARE(output.toHex(), iv.toHex() + "601ec313775789a5b7a7f504bbf3d228");
    }

    void refusesBadInput_data() {
        QTest::addColumn<int>("dataSize");
        QTest::addColumn<int>("keySize");
        QTest::addColumn<QStringList>("log");
        QTest::newRow("short key") << 20 << 31 << QStringList(u"Invalid crypt key size."_s);
        QTest::newRow("long key") << 20 << 33 << QStringList(u"Invalid crypt key size."_s);
        QTest::newRow("no whole counter block") << 15 << 32 << QStringList(u"Insufficient input data"_s);
        QTest::newRow("counter block alone") << 16 << 32 << QStringList();
    }
    void refusesBadInput() {
        QFETCH(int, dataSize);
        QFETCH(int, keySize);
        LogCapture log;
        QCOMPARE(AesCrypt().decrypt(QByteArray(dataSize, 'd'), QByteArray(keySize, 'k')), QByteArray());
        QTEST(log.take(), "log");
    }

    void refusesToEncryptNothing() {
        LogCapture log;
        QCOMPARE(AesCrypt().encrypt({}, AesCrypt::generateCryptKey()), QByteArray());
        QCOMPARE(log.take(), QStringList(u"Insufficient input data"_s));
    }
};

REGISTER_TEST(AesCryptTest)
#include "AesCryptTest.moc"
