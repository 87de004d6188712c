#pragma once

#include "NamedEnum.h"

// The tag in front of every element of an ArgList.
class ArgType : public NamedEnum<ArgType> {
public:
    enum Value : qint8 {
        Invalid = 0,
        Bool = 1,
        Int8 = 2,
        UInt8 = 3,
        Int16 = 4,
        UInt16 = 5,
        Int32 = 6,
        UInt32 = 7,
        Int64 = 8,
        UInt64 = 9,
        Float = 10,
        Double = 11,
        Int8List = 12,
        UInt8List = 13,
        Int16List = 14,
        UInt16List = 15,
        Int32List = 16,
        UInt32List = 17,
        Int64List = 18,
        UInt64List = 19,
        FloatList = 20,
        DoubleList = 21,
        ArgList = 22,
        BitArray = 23,
        ByteArray = 24,
        ByteArrayList = 25,
        String = 26,
        StringList = 27,
        Point = 28,
        PointF = 29,
        Size = 30,
        SizeF = 31,
        Line = 32,
        LineF = 33,
        Rect = 34,
        RectF = 35
    };

    constexpr ArgType(Value value = Invalid) : NamedEnum(value) {}

    // Peers may send any byte, so an unknown one is no event worth a log line.
    static ArgType fromInt(int number) {
        return isKnown(number) ? ArgType(static_cast<Value>(number)) : ArgType(Invalid);
    }

    static constexpr Entry entries[] = {
        {Invalid, "Invalid"},     {Bool, "Bool"},
        {Int8, "Int8"},           {UInt8, "UInt8"},
        {Int16, "Int16"},         {UInt16, "UInt16"},
        {Int32, "Int32"},         {UInt32, "UInt32"},
        {Int64, "Int64"},         {UInt64, "UInt64"},
        {Float, "Float"},         {Double, "Double"},
        {Int8List, "Int8List"},   {UInt8List, "UInt8List"},
        {Int16List, "Int16List"}, {UInt16List, "UInt16List"},
        {Int32List, "Int32List"}, {UInt32List, "UInt32List"},
        {Int64List, "Int64List"}, {UInt64List, "UInt64List"},
        {FloatList, "FloatList"}, {DoubleList, "DoubleList"},
        {ArgList, "ArgList"},     {BitArray, "BitArray"},
        {ByteArray, "ByteArray"}, {ByteArrayList, "ByteArrayList"},
        {String, "String"},       {StringList, "StringList"},
        {Point, "Point"},         {PointF, "PointF"},
        {Size, "Size"},           {SizeF, "SizeF"},
        {Line, "Line"},           {LineF, "LineF"},
        {Rect, "Rect"},           {RectF, "RectF"},
    };
    static constexpr Value fallback = Invalid;
};
