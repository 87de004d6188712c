/*
 * Checks that toString() joins place and message, while what() gives the message alone as UTF-8.
 */
#include "DataLayerException.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

class DataLayerExceptionTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void tellsWhereAndWhat() {
        const DataLayerException exception(u"void Statement::execute():17"_s, u"Größe fehlt"_s);
        QCOMPARE(exception.toString(), u"DataLayerException at void Statement::execute():17 - Größe fehlt"_s);
        // Split in two because a hex escape swallows following hex digits, here the "e".
        QCOMPARE(exception.what(), "Gr\xc3\xb6\xc3\x9f"
                                   "e fehlt");
    }
};

REGISTER_TEST(DataLayerExceptionTest)

#include "DataLayerExceptionTest.moc"
