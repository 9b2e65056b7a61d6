#pragma once
#include "base/Description.h"

// A moment in UTC, to the millisecond. The one that was never set is the first of January of year 1.
class Date {
public:
    Date() = default;
    Date(int year, int month, int day, int hour = 0, int minute = 0, double second = 0);
    static Date FromUnix(double seconds);
    static Date FromUnix(std::integral auto seconds) { return FromUnix(static_cast<double>(seconds)); }

    double ToUnix() const { return static_cast<double>(_milliseconds - UnixStart) / 1000; }  // seconds since 1970
    bool IsSet() const { return _milliseconds != 0; }

    int Year() const;
    int Month() const;    // from 1
    int Day() const;      // of the month, from 1
    int WeekDay() const;  // Sunday is 0
    int Hour() const;
    int Minute() const;
    int Second() const;
    Date Midnight() const;  // at which its day began
    Date Plus(double seconds) const;
    // seconds.
    double operator-(Date earlier) const { return static_cast<double>(_milliseconds - earlier._milliseconds) / 1000; }
    auto operator<=>(const Date&) const = default;

    // Patterns of y, M, d, H, h, m, s, f and tt, such as "yyyy-MM-dd HH:mm:ss" or "yyyy-MM-ddTHH:mm:ss.fffZ".
    std::string Format(std::string_view pattern) const;
    static bool Parse(std::string_view text, std::string_view pattern, Date& date);
    // "2026-03-01T10:00:00+02:00"; without an offset it is UTC.
    static bool ParseIso(std::string_view text, Date& date);

private:
    static constexpr long long UnixStart = 62135596800000;
    long long _milliseconds = 0;  // since the beginning of year 1
};

// In files a date is ISO 8601 in UTC.
void ReadValue(Date& value, const Node& node, Reading& reading);
void WriteValue(const Date& value, Node& node, const Writing& writing);
