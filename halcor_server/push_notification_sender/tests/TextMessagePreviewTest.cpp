/*
 * Checks what a notification shows of a text message: its text without markup, with names in place
 * of mentions, and cut to a length. Each row of the data function holds a markup type, a text and
 * the expected preview. Further tests give very long input, to see that just its beginning is
 * converted, and try the Markdown conversion by itself.
 */
#include "TextMessagePreview.h"
#include "EngineFixture.h"
#include "Markdown2Html.h"
#include "TestRegistry.h"
#include "TextMessage.h"

using namespace Qt::StringLiterals;
using push_notification_sender_impl::TextMessagePreview;

class TextMessagePreviewTest : public QObject {
    Q_OBJECT

    EngineFixture m_engine;

    QString preview(const TextMarkupType& markupType, const QString& text) {
        return TextMessagePreview::of(TextMessage(1, 1, 1, 0, TextMessageType::Regular, markupType, text,
                                                  TextMessageProperties(), 1, 1),
                                      m_engine.get());
    }

private Q_SLOTS:
    void showsTheTextWithoutMarkup_data() {
        QTest::addColumn<TextMarkupType::Value>("markupType");
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("preview");
        // The form in which a text mentions a user, with the id that the engine gave to ann. The
        // preview shows it as "@ann".
        const QString name = u"@user#%1"_s.arg(m_engine.addUser(u"ann"_s));
        const auto add = [](const char* title, TextMarkupType::Value markupType, const QString& text,
                            const QString& expected) {
            QTest::newRow(title) << markupType << text << expected;
        };
        add("plain", TextMarkupType::TextPlain, u"<b> **x**"_s, u"<b> **x**"_s);
        add("HTML", TextMarkupType::TextHtml, u"<p>a<b>b</b> &lt;</p>"_s, u" a b &lt; "_s);
        add("Markdown", TextMarkupType::TextMarkdown, u"**a** ~~b~~"_s, u" a b "_s);
        // A lone rule leaves no text once its markup is gone, so the preview falls back to what
        // was typed.
        add("markup only", TextMarkupType::TextMarkdown, u"---"_s, u"---"_s);
        add("mention", TextMarkupType::TextPlain, "Hi "_L1 + name, u"Hi @ann"_s);
        add("long", TextMarkupType::TextPlain, QString(300, u'x'), QString(256, u'x'));
        // The text is cut to 256 characters before the mention is replaced. With a one-digit id,
        // the mention takes 7 of them and 249 x remain, so the preview has 253 characters.
        add("long after a mention", TextMarkupType::TextPlain, name + QString(300, u'x'),
            "@ann"_L1 + QString(256 - name.size(), u'x'));
        add("cut mention", TextMarkupType::TextPlain, QString(252, u'x') + name,
            QString(252, u'x') + u"@use"_s);
        // The mention ends exactly at character 256 and its last digit is cut off. With id 1, the
        // text means user 12; showing "@ann" would name the wrong person, so the mention stays as
        // it is.
        const QString cutInNumber = QString(256 - name.size(), u'x') + name;
        add("mention cut in its number", TextMarkupType::TextPlain, cutInNumber + u'2', cutInNumber);
        // The same cut in the Markdown source, at 2048 characters: 4 for "[a](", 2 for ") ", the x
        // and the mention fill them, and the 2 falls behind. Here the doubtful number is left out.
        const QString link = "[a]("_L1 + QString(2048 - 6 - name.size(), u'x') + ") "_L1;
        add("mention cut behind long markup", TextMarkupType::TextMarkdown, link + name + u'2',
            u" a @user# "_s);
    }

    void showsTheTextWithoutMarkup() {
        QFETCH(TextMarkupType::Value, markupType);
        QFETCH(QString, text);
        QTEST(preview(markupType, text), "preview");
    }

    // All of it would take seconds, and gigabytes for a crafted table.
    void looksAtTheBeginningOnly() {
        // 600 rules of 4 characters make 2400, more than the 2048 that are looked at. "late" is
        // not found, and the preview falls back to the source.
        const QString rules = u"---\n"_s.repeated(600);
        QCOMPARE(preview(TextMarkupType::TextMarkdown, rules + u"late"_s), rules.first(256));
        const QString tags = u"<b>"_s.repeated(22'000);
        QCOMPARE(preview(TextMarkupType::TextHtml, tags + u"late"_s), tags.first(256));
        // The tag takes characters 65'532 to 65'544. Nothing of it may show, even if the text is
        // cut inside it, and the spaces shrink to one.
        const QString cutInTag = u'a' + QString(65'530, u' ') + u"<b title='x'>"_s;
        QCOMPARE(preview(TextMarkupType::TextHtml, cutInTag), u"a "_s);
        QCOMPARE(preview(TextMarkupType::TextHtml, QString(1'000'000, u'<')).size(), 256);
    }

    void convertsMarkdown() {
        QCOMPARE(Markdown2Html::convert(QString()), QString());
        QCOMPARE(Markdown2Html::convert(u"**ä**"_s), u"<p><strong>ä</strong></p>\n"_s);
        // Bare web addresses and task lists are extensions to basic Markdown and have to be
        // switched on.
        QVERIFY(Markdown2Html::convert(u"see www.example.com"_s)
                    .contains(u"<a href=\"http://www.example.com\">"_s));
        QVERIFY(Markdown2Html::convert(u"- [x] done"_s).contains(u"checkbox"_s));
    }
};

REGISTER_TEST(TextMessagePreviewTest)
#include "TextMessagePreviewTest.moc"
