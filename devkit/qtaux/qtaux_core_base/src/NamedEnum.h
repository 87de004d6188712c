#pragma once

#include "FlatSet.h"
#include "ReadErrorLog.h"

#include <QString>

#include <compare>

// Base of the small value classes that wrap an enumeration. A class lists its
// numbers once and gets names, reading and the set of all values from here:
//
//   class RoomType : public NamedEnum<RoomType> {
//   public:
//       enum Value : qint8 { Private = 0, Public = 1 };
//       constexpr RoomType(Value value = Private) : NamedEnum(value) {}
//       static constexpr Entry entries[] = {{Private, "Private"}, {Public, "Public"}};
//       static constexpr Value fallback = Private;
//   };
//
// A class whose log lines say something else declares its own two texts.
template <class Derived, class Number = qint8>
class NamedEnum {
public:
    struct Entry {
        int value;
        const char* name;
    };

    static constexpr const char* unknownNumberText = "Unexpected value:";
    static constexpr const char* unnamedValueText = "Unexpected m_value:";

    constexpr int value() const { return m_value; }

    QString name() const {
        for (const Entry& entry : Derived::entries) {
            if (entry.value == m_value)
                return QString::fromLatin1(entry.name);
        }
        const QString number = QString::number(m_value);
        qCritical() << Derived::unnamedValueText << number;
        return number;
    }

    static Derived fromInt(int number) {
        if (isKnown(number))
            return Derived(static_cast<typename Derived::Value>(number));
        ReadErrorLog::critical<Derived>(Derived::unknownNumberText, number);
        return Derived(Derived::fallback);
    }

    static bool isKnown(int number) {
        return std::any_of(std::begin(Derived::entries), std::end(Derived::entries),
                           [number](const Entry& entry) { return entry.value == number; });
    }

    static const FlatSet<Derived>& all() {
        static const FlatSet<Derived> values = [] {
            FlatSet<Derived> set;
            for (const Entry& entry : Derived::entries)
                set.insert(Derived(static_cast<typename Derived::Value>(entry.value)));
            return set;
        }();
        return values;
    }

    friend constexpr bool operator==(const Derived& left, const Derived& right) {
        return left.value() == right.value();
    }
    friend constexpr std::strong_ordering operator<=>(const Derived& left, const Derived& right) {
        return left.value() <=> right.value();
    }
    friend size_t qHash(const Derived& key, size_t seed = 0) { return ::qHash(key.value(), seed); }

protected:
    constexpr explicit NamedEnum(Number value) : m_value(value) {}

private:
    Number m_value;
};
