#pragma once
#include <string_view>
#include <utility>

// The fields of a plain struct and their names, as the compiler knows them: the struct is the only list.
//     PlainFields::Each(point, [](std::string_view name, auto& value) { ... });
namespace PlainFields {

struct Anything {
    template <class T> operator T() const;
};

template <class Struct, class... Values>
constexpr size_t Count() {  // as many as it can be made from
    if constexpr (requires { Struct{Values{}..., Anything{}}; }) return Count<Struct, Values..., Anything>();
    else return sizeof...(Values);
}

// C++20 takes a struct apart only into a written number of names.
// clang-format off
#define FIELDS(number, ...) if constexpr (count == number) { auto& [__VA_ARGS__] = whole; return use(__VA_ARGS__); }
template <class Struct, class Use>
constexpr auto Apply(Struct& whole, Use use) {
    constexpr size_t count = Count<std::remove_const_t<Struct>>();
    if constexpr (count == 0) return use();
    else FIELDS(1, a)
    else FIELDS(2, a, b)
    else FIELDS(3, a, b, c)
    else FIELDS(4, a, b, c, d)
    else FIELDS(5, a, b, c, d, e)
    else FIELDS(6, a, b, c, d, e, f)
    else FIELDS(7, a, b, c, d, e, f, g)
    else FIELDS(8, a, b, c, d, e, f, g, h)
    else FIELDS(9, a, b, c, d, e, f, g, h, i)
    else FIELDS(10, a, b, c, d, e, f, g, h, i, j)
    else FIELDS(11, a, b, c, d, e, f, g, h, i, j, k)
    else FIELDS(12, a, b, c, d, e, f, g, h, i, j, k, l)
    else FIELDS(13, a, b, c, d, e, f, g, h, i, j, k, l, m)
    else FIELDS(14, a, b, c, d, e, f, g, h, i, j, k, l, m, n)
    else FIELDS(44, a0, a1, a2, a3, a4, a5, a6, a7, a8, a9, a10, b0, b1, b2, b3, b4, b5, b6, b7, b8, b9, b10,
                c0, c1, c2, c3, c4, c5, c6, c7, c8, c9, c10, d0, d1, d2, d3, d4, d5, d6, d7, d8, d9, d10)
    else static_assert(count == 0, "add a row for this number of fields");
}
#undef FIELDS
// clang-format on

template <class Struct> struct Sample {
    static inline const Struct value{};
};

template <class Struct, size_t Index>
constexpr auto Address() {
    return Apply(Sample<Struct>::value, [](const auto&... fields) {
        const void* const all[] = {&fields...};
        return all[Index];
    });
}

struct Place {
    const void* address;
};

template <Place Field>
constexpr std::string_view NameAt() {  // "... [Field = Place{&value.UserId}]"
    const std::string_view spelled = __PRETTY_FUNCTION__;
    const size_t start = spelled.rfind('.') + 1;
    return spelled.substr(start, spelled.rfind('}') - start);
}

template <class Struct, class Visit>
void Each(Struct& whole, Visit visit) {
    Apply(whole, [&](auto&... fields) {
        [&]<size_t... Indices>(std::index_sequence<Indices...>) {
            (visit(NameAt<Place{Address<std::remove_const_t<Struct>, Indices>()}>(), fields), ...);
        }(std::index_sequence_for<decltype(fields)...>());
    });
}

}
