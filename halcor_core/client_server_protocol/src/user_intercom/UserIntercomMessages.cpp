/*
 * Defines the intercom messages and the list encoding of the summaries. Summaries are written one
 * after another without a count, so reading runs to the end of the arguments and the list must
 * come last in its message.
 */
#include "SetUserIntercomSummaryRequest.h"
#include "UserIntercomSummariesRequest.h"
#include "UserIntercomSummariesResponse.h"
#include "UserIntercomSummaryChangedEvent.h"

namespace client_server_protocol {

DEFINE_MESSAGE(SetUserIntercomSummaryRequest)
DEFINE_MESSAGE(SetUserIntercomSummaryResponse)
DEFINE_MESSAGE(UserIntercomSummariesRequest)
DEFINE_MESSAGE(UserIntercomSummariesResponse)
DEFINE_MESSAGE(UserIntercomSummaryChangedEvent)

void UserIntercomSummaries::write(ArgList* args, const Value& summaries) {
    for (const UserIntercomSummary& summary : summaries)
        UserIntercomSummaryFields::write(args, summary);
}

bool UserIntercomSummaries::read(const ArgList& args, qint64 index, Value* summaries) {
    // Steps by the fixed element count of one summary: with five per summary, the second starts at
    // index + 5. If index is already at the end, nothing is appended and the read succeeds.
    for (; index < args.size(); index += qint64(UserIntercomSummaryFields::elements.size())) {
        UserIntercomSummary summary;
        // On failure the summaries read before stay in the output.
        if (!UserIntercomSummaryFields::read(args, index, &summary))
            return false;
        summaries->append(summary);
    }
    return true;
}

void UserIntercomSummaries::describe(ToStringHelper* text, const char* label, const Value& summaries) {
    QStringList texts;
    for (const UserIntercomSummary& summary : summaries)
        texts.append(summary.toString());
    text->append(label, QString(u'{' + texts.join(QStringLiteral(", ")) + u'}'));
}

} // namespace client_server_protocol
