/*
 * Checks the texts that objects print for debugging and the helpers behind them: class names cut
 * out of method signatures, enumerations with names, and sorted sets. The print helper takes names
 * as written in the code together with their values and decides by name and value what to leave
 * out or shorten. Several cases also compare the log, since odd input is reported there and not
 * refused.
 */
#include "ToStringHelper.h"
#include "LogCapture.h"
#include "NamedEnum.h"
#include "StringUtil.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

namespace {

class Colour : public NamedEnum<Colour> {
public:
    // The gap between the numbers leaves values such as 2 without an entry.
    enum Value : qint8 { Red = 1, Blue = 5 };
    constexpr Colour(Value value = Red) : NamedEnum(value) {}
    static constexpr Entry entries[] = {{Red, "Red"}, {Blue, "Deep blue"}};
    // Differs from the default Red, so that a test can tell which of the two was used.
    static constexpr Value fallback = Blue;
};

} // namespace

class ToStringHelperTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void printsEveryKindOfValue() {
        ToStringHelper helper(u"Thing"_s);
        // The false "m_isNull" is left out, while the true one at the end is printed. A trailing
        // ".toString()" is cut from a name but ".name()" stays, bytes are printed in hexadecimal,
        // and the set comes out sorted.
        helper.append("m_isNull", false)
            .append("m_id", 5)
            .append("m_user.toString()", u"User[]"_s)
            .append("m_bytes", "\x00\xff\x10"_ba)
            .append("m_size", QSize(640, 480))
            .append("m_ids", FlatSet<qint64>{8, 3, 5})
            .append("m_none", QList<qint64>())
            .append("m_colour.name()", Colour(Colour::Blue))
            .append("m_isNull", true);
        QCOMPARE(helper.toString(), u"Thing[m_id=5, m_user=User[], m_bytes=00ff10, m_size=QSize[640x480], "
                                    "m_ids={3,5,8}, m_none={}, m_colour.name()=Deep blue, m_isNull=true]"_s);
    }

    void nullAndBaseTexts() {
        // A true "isNull()" replaces all fields, even those appended later. Without the
        // parentheses it is an ordinary field.
        QCOMPARE(ToStringHelper(u"A"_s).append("isNull()", true).append("m_x", 1).toString(), u"A[Null]"_s);
        QCOMPARE(ToStringHelper(u"A"_s).append("isNull", true).toString(), u"A[isNull=true]"_s);
        // The fields of the base text come first, without its class name. Only the outer brackets
        // are cut, so the inner "[1]" survives.
        QCOMPARE(ToStringHelper(u"A"_s, u"Base[m_x=[1]]"_s).append("m_y", 2).toString(),
                 u"A[m_x=[1], m_y=2]"_s);
        // An empty base adds no separator.
        QCOMPARE(ToStringHelper(u"A"_s, u"Base[]"_s).append("m_y", 2).toString(), u"A[m_y=2]"_s);
        // Without a class name before the bracket the text is returned unchanged.
        QCOMPARE(ToStringHelper::extractToStringBody(u"[abc]"_s), u"[abc]"_s);
    }

    void classNames() {
        QCOMPARE(
            StringUtil::shortClassNameFromFullMethodName(u"virtual QString a::Thing::toString() const"_s),
            u"Thing"_s);
        QCOMPARE(StringUtil::shortClassNameFromFullMethodName(u"QString User::toString() const"_s),
                 u"QString User"_s);
        QCOMPARE(StringUtil::fullClassNameFromFullMethodName(u"static A *A::B::f()"_s), u"static A *A::B"_s);
        LogCapture log;
        // Without "::" there is no class to name, so the result is null and the text is logged.
        QVERIFY(StringUtil::shortClassNameFromFullMethodName(u"main"_s).isNull());
        QCOMPARE(log.take(), QStringList(u"Wrong fullMethodName: \"main\""_s));
    }

    void unknownEnumerationNumbers() {
        LogCapture log;
        // fromInt() replaces an unknown number by the fallback, whereas a cast keeps it and name()
        // then prints the number. Both are logged.
        QVERIFY(Colour::fromInt(2) == Colour::Blue);
        QCOMPARE(Colour(static_cast<Colour::Value>(9)).name(), u"9"_s);
        QCOMPARE(log.take(), QStringList({u"Unexpected value: 2"_s, u"Unexpected m_value: \"9\""_s}));
        QCOMPARE(Colour::all().size(), 2);
    }

    void flatSet() {
        FlatSet<qint64> set(QList<qint64>{5, 1, 5, 3});
        QCOMPARE(set.list(), QList<qint64>({1, 3, 5}));
        set.insert(5);
        set.insert(0);
        // The result of remove() tells whether the value was there, so the second call returns
        // false.
        QVERIFY(set.remove(3) && !set.remove(3) && !set.contains(3));
        QCOMPARE(set.list(), QList<qint64>({0, 1, 5}));
        // unite() changes the set itself, so the lines below already start from 0, 1, 5, 7.
        QCOMPARE(set.unite({1, 7}).list(), QList<qint64>({0, 1, 5, 7}));
        // A length of -1 means up to the end.
        QCOMPARE(set.mid(1, -1).list(), QList<qint64>({1, 5, 7}));
        // A negative start uses up part of the length: positions -1 and 0 are asked for, and only
        // 0 exists.
        QCOMPARE(set.mid(-1, 2).list(), QList<qint64>({0}));
        // Leaves 0, 1, 7, of which the intersection then keeps 1 and 7. Values found only in the
        // argument, such as 2, are not added.
        set.subtract({5});
        set.intersect({1, 2, 5, 7});
        QCOMPARE(set.list(), QList<qint64>({1, 7}));
    }
};

REGISTER_TEST(ToStringHelperTest)

#include "ToStringHelperTest.moc"
