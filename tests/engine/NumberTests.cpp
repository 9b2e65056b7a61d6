#include "base/Date.h"
#include "base/Numbers.h"
#include <doctest/doctest.h>
#include <limits>

TEST_CASE("numbers follow their pattern") {
    struct Case {
        FormatArgument number;
        std::string_view pattern, expected;
    };
    const Case cases[] = {{0.35f, "0.#", "0.4"},
                          {12.345, "0.##", "12.35"},
                          {-0.5, "0", "-1"},
                          {2.5, "0", "3"},
                          {99.96, "0.#", "100"},
                          {3.0, "0.##", "3"},
                          {0.04, "0.#", "0"},
                          {-0.04, "0.#", "0"},
                          {1e-7, "0.##", "0"},
                          {1e21, "0", "1000000000000000000000"},
                          {0.5, "#.00", ".50"},
                          {0, "#", ""},
                          {1.5, "#.00'K'", "1.50K"},
                          {1234567.89, "#,0.0'T'", "1,234,567.9T"},
                          {7, "+0.## dps", "+7 dps"},
                          {5, "D2", "05"},
                          {-5, "D2", "-05"},
                          {123, "D2", "123"},
                          {1.005, "F2", "1.01"},
                          {3, "F1", "3.0"},
                          {999.5, "N0", "1,000"},
                          {-100, "N0", "-100"},
                          {9007199254740993, "0", "9007199254740993"},
                          {std::numeric_limits<double>::infinity(), "0.#", "inf"}};
    for (const auto& [number, pattern, expected] : cases) {
        CAPTURE(number.text);
        CHECK(FormatNumber(number, pattern) == expected);
    }
}

TEST_CASE("a text with places is filled, or comes back as it is") {
    bool isFilled = false;
    CHECK(Formatted("{1:D2}:{0:D2} {1} {2:D2}", {7, 4, "x"}, &isFilled) == "04:07 4 x");
    CHECK(isFilled);
    CHECK(Formatted("{{{0}}}", {1.5f}) == "{1.5}");
    for (const std::string_view broken : {"{1}", "{", "0}", "{}", "{-1}", "{x}", "{0", "100%}{0}"}) {
        CAPTURE(broken);
        CHECK(Formatted(broken, {7}, &isFilled) == broken);
        CHECK_FALSE(isFilled);
    }
}

TEST_CASE("halves and limits of whole numbers") {
    CHECK(RoundHalfEven(2.5) == 2);
    CHECK(RoundHalfEven(3.5) == 4);
    CHECK(RoundHalfAway(-2.5) == -3);
    CHECK(ToInt(-2.9) == -2);
    CHECK(ToInt(1e20) == std::numeric_limits<int>::max());
    CHECK(ToInt(-1e20) == std::numeric_limits<int>::min());
    CHECK(ToInt(std::nan("")) == 0);
    CHECK(IsNearly(0.1f + 0.2f, 0.3f));
    CHECK(IsNearly(0, 0));
    CHECK_FALSE(IsNearly(1, 1.00001f));
}

TEST_CASE("a date knows its calendar") {
    const Date leapDay(2024, 2, 29, 23, 59, 59.5);
    CHECK(leapDay.Format("yyyy-MM-dd HH:mm:ss.fff h tt") == "2024-02-29 23:59:59.500 11 PM");
    CHECK(leapDay.WeekDay() == 4);
    CHECK(leapDay.Plus(0.5) == Date(2024, 3, 1));
    CHECK(leapDay.Midnight() == Date(2024, 2, 29));
    CHECK(Date(2024, 3, 1) - leapDay == 0.5);
    CHECK(Date::FromUnix(1709251199.5) == leapDay);
    CHECK(leapDay.ToUnix() == 1709251199.5);
    CHECK_FALSE(Date().IsSet());
    CHECK(Date().Format("yyyy-MM-dd") == "0001-01-01");
    CHECK(Date::FromUnix(1e30).Year() == 9999);
    CHECK(Date::FromUnix(-1e30) == Date());
}

TEST_CASE("dates are read by pattern and by the standard") {
    Date date;
    CHECK(Date::Parse("03/09/2026 07:05:01", "MM/dd/yyyy HH:mm:ss", date));
    CHECK(date == Date(2026, 3, 9, 7, 5, 1));
    CHECK(Date::Parse("12:30 AM", "hh:mm tt", date));
    CHECK(date.Hour() == 0);

    const std::pair<std::string_view, Date> good[] = {{"2026-03-01T10:00:00+02:00", {2026, 3, 1, 8}},
                                                      {"2026-03-01T00:30:00-0130", {2026, 3, 1, 2}},
                                                      {"2026-03-01T10:00:00.1239999Z", {2026, 3, 1, 10, 0, 0.123}},
                                                      {"2026-03-01 10:00", {2026, 3, 1, 10}},
                                                      {"2026-03-01", {2026, 3, 1}},
                                                      {"0001-01-01T00:00:00", {}}};
    for (const auto& [text, expected] : good) {
        CAPTURE(text);
        CHECK(Date::ParseIso(text, date));
        CHECK(date == expected);
    }
    for (const std::string_view broken : {"", "2026-02-29", "2026-13-01", "2026-3-1", "2026-03-01T25:00:00",
                                          "2026-03-01T10:00:00Zx", "2026-03-01T", "0000-01-01"}) {
        CAPTURE(broken);
        CHECK_FALSE(Date::ParseIso(broken, date));
    }
    CHECK(WriteJson(Date(2026, 3, 1, 10, 0, 0.25)) == R"("2026-03-01T10:00:00.250Z")");
}
