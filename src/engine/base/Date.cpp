#include "base/Date.h"
#include <chrono>
#include <cmath>

using Milliseconds = std::chrono::duration<long long, std::milli>;
using std::chrono::days;
constexpr std::chrono::sys_days FirstDay(std::chrono::year(1) / 1 / 1);

static std::chrono::sys_time<Milliseconds> Moment(long long milliseconds) {
    return FirstDay + Milliseconds(milliseconds);
}
static std::chrono::sys_days DayOf(long long milliseconds) { return std::chrono::floor<days>(Moment(milliseconds)); }
static std::chrono::year_month_day CalendarOf(long long milliseconds) { return DayOf(milliseconds); }
constexpr long long DayLength = 86400000;

static long long ToMilliseconds(double seconds) {
    constexpr double Most = 9998.0 * 366 * 86400;  // further than any year of four digits
    return std::isnan(seconds) ? 0 : std::llround(std::clamp(seconds, -Most, Most) * 1000);
}
// The years 1 to 9999.
static long long Limited(long long milliseconds) { return std::clamp(milliseconds, 0ll, 3652059 * DayLength - 1); }

Date::Date(int year, int month, int day, int hour, int minute, double second) {
    const std::chrono::sys_days calendar = std::chrono::year(year) / month / day;
    _milliseconds = Limited((calendar - FirstDay).count() * DayLength + hour * 3600000ll + minute * 60000ll +
                            ToMilliseconds(second));
}
Date Date::FromUnix(double seconds) {
    Date date;
    date._milliseconds = Limited(UnixStart + ToMilliseconds(seconds));
    return date;
}

int Date::Year() const { return int(CalendarOf(_milliseconds).year()); }
int Date::Month() const { return static_cast<int>(unsigned(CalendarOf(_milliseconds).month())); }
int Date::Day() const { return static_cast<int>(unsigned(CalendarOf(_milliseconds).day())); }
int Date::WeekDay() const { return static_cast<int>(std::chrono::weekday(DayOf(_milliseconds)).c_encoding()); }
int Date::Hour() const { return static_cast<int>(_milliseconds / 3600000 % 24); }
int Date::Minute() const { return static_cast<int>(_milliseconds / 60000 % 60); }
int Date::Second() const { return static_cast<int>(_milliseconds / 1000 % 60); }
Date Date::Midnight() const { return Plus(static_cast<double>(-(_milliseconds % DayLength)) / 1000); }
Date Date::Plus(double seconds) const {
    Date date;
    date._milliseconds = Limited(_milliseconds + ToMilliseconds(seconds));
    return date;
}

// How often the first letter of a pattern stands there in a row.
static size_t Run(std::string_view pattern) { return std::min(pattern.find_first_not_of(pattern[0]), pattern.size()); }

static std::string Padded(long long number, size_t length) {
    std::string text = Text(number);
    if (text.size() < length) text.insert(0, length - text.size(), '0');
    return text;
}

std::string Date::Format(std::string_view pattern) const {
    std::string text;
    for (size_t length; !pattern.empty(); pattern.remove_prefix(length)) {
        length = Run(pattern);
        switch (pattern[0]) {
        case 'y': text += Padded(length == 2 ? Year() % 100 : Year(), length); break;
        case 'M': text += Padded(Month(), length); break;
        case 'd': text += Padded(Day(), length); break;
        case 'H': text += Padded(Hour(), length); break;
        case 'h': text += Padded((Hour() + 11) % 12 + 1, length); break;
        case 'm': text += Padded(Minute(), length); break;
        case 's': text += Padded(Second(), length); break;
        case 'f': text += Padded(_milliseconds % 1000, 3).substr(0, length); break;
        case 't': text += Hour() < 12 ? "AM" : "PM"; break;
        default: text += pattern.substr(0, length);
        }
    }
    return text;
}

namespace {
// Takes a text apart from its front.
struct Scanner {
    bool Take(char letter) {
        if (!text.starts_with(letter)) return false;
        text.remove_prefix(1);
        return true;
    }
    bool TakeNumber(int& number, size_t least, size_t most) {
        const size_t length = std::min({text.find_first_not_of("0123456789"), text.size(), most});
        if (length < least) return false;
        ParseNumber(text.substr(0, length), number);
        text.remove_prefix(length);
        return true;
    }
    bool TakeFraction(int& milliseconds) {  // of a second, with as many digits as there are
        const size_t length = std::min(text.find_first_not_of("0123456789"), text.size());
        std::string digits(text.substr(0, std::min<size_t>(length, 3)));
        digits.resize(3, '0');
        ParseNumber(digits, milliseconds);
        text.remove_prefix(length);
        return length > 0;
    }

    std::string_view text;
};

struct Parts {
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, millisecond = 0;

    bool Make(Date& date) const {
        const bool isReal =
            (std::chrono::year(year) / month / day).ok() && year >= 1 && hour < 24 && minute < 60 && second < 60;
        if (isReal) date = Date(year, month, day, hour, minute, second + millisecond / 1000.0);
        return isReal;
    }
};
}

bool Date::Parse(std::string_view text, std::string_view pattern, Date& date) {
    Scanner scanner{text};
    Parts parts;
    bool isAfternoon = false, hasHalf = false;
    for (size_t length; !pattern.empty(); pattern.remove_prefix(length)) {
        length = Run(pattern);
        const size_t most = std::max<size_t>(length, 2);
        bool isTaken = true;
        switch (pattern[0]) {
        case 'y': isTaken = scanner.TakeNumber(parts.year, length, length); break;
        case 'M': isTaken = scanner.TakeNumber(parts.month, length, most); break;
        case 'd': isTaken = scanner.TakeNumber(parts.day, length, most); break;
        case 'H':
        case 'h': isTaken = scanner.TakeNumber(parts.hour, length, most); break;
        case 'm': isTaken = scanner.TakeNumber(parts.minute, length, most); break;
        case 's': isTaken = scanner.TakeNumber(parts.second, length, most); break;
        case 'f': isTaken = scanner.TakeFraction(parts.millisecond); break;
        case 't':
            hasHalf = true;
            isAfternoon = scanner.Take('P');
            isTaken = (isAfternoon || scanner.Take('A')) && scanner.Take('M');
            break;
        default:
            for (size_t i = 0; i < length; ++i) isTaken = isTaken && scanner.Take(pattern[0]);
        }
        if (!isTaken) return false;
    }
    if (hasHalf) parts.hour = parts.hour % 12 + (isAfternoon ? 12 : 0);
    return scanner.text.empty() && parts.Make(date);
}

bool Date::ParseIso(std::string_view text, Date& date) {
    const size_t timeStart = std::min(text.find_first_of("T "), text.size());
    Date day;
    if (!Parse(text.substr(0, timeStart), "yyyy-MM-dd", day)) return false;
    if (timeStart == text.size()) {
        date = day;
        return true;
    }

    Scanner scanner{text.substr(timeStart + 1)};
    Parts parts;
    if (!scanner.TakeNumber(parts.hour, 2, 2) || !scanner.Take(':') || !scanner.TakeNumber(parts.minute, 2, 2))
        return false;
    if (scanner.Take(':') && !scanner.TakeNumber(parts.second, 2, 2)) return false;
    if (scanner.Take('.') && !scanner.TakeFraction(parts.millisecond)) return false;

    int sign = scanner.Take('+') ? 1 : scanner.Take('-') ? -1 : 0;
    int hours = 0, minutes = 0;
    if (sign == 0) scanner.Take('Z');
    else if (!scanner.TakeNumber(hours, 2, 2) || (scanner.Take(':'), !scanner.TakeNumber(minutes, 2, 2))) return false;

    Date time;
    if (!scanner.text.empty() || !parts.Make(time)) return false;
    date = day.Plus(time - Date() - sign * (hours * 3600 + minutes * 60));
    return true;
}

void ReadValue(Date& value, const Node& node, Reading&) {
    if (node.kind == Node::Kind::Nothing) value = {};
    else if (!Date::ParseIso(node.text, value)) Mistake(node, Text("'", node.text, "' is no date"));
}
void WriteValue(const Date& value, Node& node, const Writing& writing) {
    if (!value.IsSet() && writing.leavesOutDefaults) return;
    const bool isWholeSecond = value.Format("fff") == "000";
    WriteValue(value.Format(isWholeSecond ? "yyyy-MM-ddTHH:mm:ssZ" : "yyyy-MM-ddTHH:mm:ss.fffZ"), node, writing);
}
