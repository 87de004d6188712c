/*
 * Checks how tags such as @user#1 in a text turn into user names, and which positions and user ids
 * are reported with them. The data function supplies the rows, and the test runs once for each row
 * on a new engine with the users 1 and 2.
 */
#include "TextMessageUtil.h"
#include "EngineFixture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

class TextMessageUtilTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void tagsBecomeNames_data() {
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("converted");
        QTest::addColumn<QList<int>>("positions");
        QTest::addColumn<QList<qint64>>("userIds");
        const auto row = [](const char* text, const char* converted, const QList<int>& positions = {},
                            const QList<qint64>& userIds = {}) {
            // The input is also the name of the row, so a failure shows the text that caused it.
            QTest::newRow(text) << QString::fromLatin1(text) << QString::fromLatin1(converted) << positions
                                << userIds;
        };
        row("Hi @user#1!", "Hi @lead!", {4}, {1});
        // Positions count in the converted text and point behind the @: "@o@@ps " takes 7
        // characters, so lead starts at 8. The ids come in ascending order and without repeats,
        // though user 2 is tagged first and twice. The @@ inside a name is not shortened.
        row("@user#2 @user#1 @user#2", "@o@@ps @lead @o@@ps", {1, 8, 14}, {1, 2});
        row("@@user#1", "@user#1");
        // The first two @ make one plain @, and the third opens the tag. Its name therefore starts
        // at 2.
        row("@@@user#1", "@@lead", {2}, {1});
        row("@@user#1 @user#1", "@user#1 @lead", {9}, {1});
        // A tag without a user still gets a replacement text but adds neither a position nor an
        // id.
        row("@user#42", "@unknown42");
        row("@user#001", "@lead", {1}, {1});
        row("mail a@@b", "mail a@b");
        // Twenty digits do not fit into a qint64, so that tag stays as text. It ends at 27
        // characters, and a space and an @ follow, which puts lead at 29.
        row("@@@user#99999999999999999999 @user#1@@", "@@user#99999999999999999999 @lead@", {29}, {1});
    }

    void tagsBecomeNames() {
        EngineFixture engine;
        // The order matters, as the rows expect lead to be user 1 and o@@ps to be user 2.
        engine.addUser(u"lead"_s);
        engine.addUser(u"o@@ps"_s);
        QFETCH(QString, text);
        QList<int> positions;
        QList<qint64> userIds;
        const TextMessageUtil util(engine.get());
        QTEST(util.convertUserTagsToUserNames(text, &positions, &userIds), "converted");
        QTEST(positions, "positions");
        QTEST(userIds, "userIds");
        // Both lists are optional, and leaving them out must not change the text.
        QTEST(util.convertUserTagsToUserNames(text, nullptr, nullptr), "converted");
    }
};

REGISTER_TEST(TextMessageUtilTest)
#include "TextMessageUtilTest.moc"
