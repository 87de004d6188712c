/*
 * Turns one list of fields into a settings class and gives such classes a common way to be read,
 * written and shown as text. The generated toByteArray(), fromByteArray() and toString() forward
 * to SettingsLayout, which as a friend calls back into the private layout() and describe() of the
 * class. Since the list fixes the constructor, the members and the byte form together, moving a
 * field changes all three. The macro leaves the class in its private section, so public members
 * after it need their own "public:".
 */
#pragma once

#include "FieldMacros.h"
#include "ReadErrorLog.h"
#include "RecordLayout.h"

// A record of settings is its list of fields, in the order of its byte form:
//
//   class WebClientOptions {
//       SETTINGS_RECORD(WebClientOptions, (isWebApiEnabled, wire::Bool), (isWebClientEnabled, wire::Bool))
//       static constexpr bool NullIsEmpty = true;
//
//   public:
//       static const WebClientOptions& defaultValue();
//   };
//
// Each field becomes a parameter of the constructor, a member m_name and an accessor name(). The source
// file adds DEFINE_SETTINGS_RECORD(WebClientOptions). Bytes that cannot be read are logged and give the
// null record. With NullIsEmpty, a null record takes no bytes, and empty bytes are no error.
#define SETTINGS_RECORD(Class, ...)                                                                          \
public:                                                                                                      \
    Class() = default;                                                                                       \
    Class(FIELD_PARAMETERS(__VA_ARGS__)) : m_isNull(false) FOR_EACH_FIELD(FIELD_INITIALIZER, __VA_ARGS__) {} \
                                                                                                             \
    bool isNull() const {                                                                                    \
        return m_isNull;                                                                                     \
    }                                                                                                        \
    FOR_EACH_FIELD(FIELD_ACCESSOR, __VA_ARGS__)                                                              \
                                                                                                             \
    QByteArray toByteArray() const;                                                                          \
    static Class fromByteArray(const QByteArray& bytes);                                                     \
    QString toString() const;                                                                                \
                                                                                                             \
private:                                                                                                     \
    friend struct SettingsLayout;                                                                            \
    using Self = Class;                                                                                      \
    static auto layout() {                                                                                   \
        return wire::RecordLayout<Self FOR_EACH_FIELD(SETTINGS_FIELD, __VA_ARGS__)>();                       \
    }                                                                                                        \
    void describe(ToStringHelper* text) const {                                                              \
        FOR_EACH_FIELD(SETTINGS_FIELD_TEXT, __VA_ARGS__)                                                     \
    }                                                                                                        \
                                                                                                             \
    bool m_isNull = true;                                                                                    \
    FOR_EACH_FIELD(FIELD_MEMBER, __VA_ARGS__)

// The comma leads because each field follows Self in the template arguments of RecordLayout. For
// example, (isWebApiEnabled, wire::Bool) becomes ", wire::Field<wire::Bool,
// &Self::m_isWebApiEnabled>". Taking the rest as variadic arguments lets a wire type contain
// commas of its own.
#define SETTINGS_FIELD(name, ...) , wire::Field<__VA_ARGS__, &Self::m_##name>
// The name text must match the parameter of describe(), where this expands. The label is joined
// from two literals, so the field isWebApiEnabled is shown as "m_isWebApiEnabled".
#define SETTINGS_FIELD_TEXT(name, ...) wire::describe<__VA_ARGS__>(text, "m_" #name, m_##name);

// A class that reads itself in its own way defines fromByteArray() by hand and takes the other part.
#define DEFINE_SETTINGS_RECORD(Class)                                                                        \
    DEFINE_SETTINGS_WRITER(Class)                                                                            \
    Class Class::fromByteArray(const QByteArray& bytes) {                                                    \
        return SettingsLayout::read<Class>(bytes);                                                           \
    }

// Q_FUNC_INFO has to expand here, inside the method of the class itself. Within SettingsLayout it
// would name the shared template function instead of the record's own toString().
#define DEFINE_SETTINGS_WRITER(Class)                                                                        \
    QByteArray Class::toByteArray() const {                                                                  \
        return SettingsLayout::write(*this);                                                                 \
    }                                                                                                        \
    QString Class::toString() const {                                                                        \
        return SettingsLayout::toString(*this, Q_FUNC_INFO);                                                 \
    }

// Holds no state. The work sits in templates here so that the macros stay down to thin forwarding
// methods.
struct SettingsLayout {
    template <class Record>
    static QByteArray write(const Record& record) {
        // The null flag is not among the fields of the layout. Without NullIsEmpty, a null record
        // is therefore written with the field values it holds, just like a filled one.
        return record.m_isNull && isNullEmpty<Record> ? QByteArray() : Record::layout().toArgs(record).data();
    }

    template <class Record>
    static Record read(const QByteArray& bytes) {
        Record record;
        // This test has to come before decoding, or empty bytes would reach the layout and could
        // be logged as an error. A class without NullIsEmpty does send them there.
        if (bytes.isEmpty() && isNullEmpty<Record>)
            return record;
        // An empty text means success. Nothing here resets the record after an error, so a null
        // result depends on the layout leaving it null when it fails.
        const QString errorText = Record::layout().fromByteArray(bytes, &record);
        // The caller gets no error back; the log entry, made for the record's type, is the one
        // trace of the failure.
        if (!errorText.isEmpty())
            ReadErrorLog::critical<Record>(errorText);
        return record;
    }

    template <class Record>
    static QString toString(const Record& record, const char* functionInfo) {
        // The null flag comes first and describe() then appends the fields in the order of the
        // list.
        auto text = ToStringHelper::forMethod(functionInfo).append("m_isNull", record.m_isNull);
        record.describe(&text);
        return text.toString();
    }

private:
    // Tests whether the name NullIsEmpty exists and does not look at its value, so a class opts
    // out by not declaring it. The constant may be private, as the friendship gives this struct
    // access; without that access the test would quietly turn false.
    template <class Record>
    static constexpr bool isNullEmpty = requires {
        Record::NullIsEmpty;
    };
};
