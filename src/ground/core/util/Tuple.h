#pragma once
#include "engine/Format.h"

#include <initializer_list>
#include <memory>
#include <tuple>

/// A few values that are shared and can't be changed. Two tuples are equal only if they are the same object, so a
/// reactive value treats each new one as a change.
///     auto message = Tuple<>::Create(text, onConfirm, onCancel);   // std::shared_ptr<const Tuple<...>>
template <class... Items>
class Tuple {
public:
    explicit Tuple(Items... items) : items(std::move(items)...) {}

    const auto& Item1() const { return std::get<0>(items); }
    const auto& Item2() const { return std::get<1>(items); }
    const auto& Item3() const { return std::get<2>(items); }
    const auto& Item4() const { return std::get<3>(items); }
    const auto& Item5() const { return std::get<4>(items); }
    const auto& Item6() const { return std::get<5>(items); }
    const auto& Item7() const { return std::get<6>(items); }
    const auto& Item8() const { return std::get<7>(items); }

    static constexpr int Size() { return sizeof...(Items); }

    /// "(1, text)"
    std::string ToString() const {
        std::string text;
        std::apply([&](const auto&... item) { ((text += (text.empty() ? "(" : ", ") + Format("{0}", item)), ...); },
                   items);
        return text + ")";
    }

private:
    std::tuple<Items...> items;
};

template <>
class Tuple<> {
public:
    template <class... Items>
    static std::shared_ptr<const Tuple<std::decay_t<Items>...>> Create(Items&&... items) {
        return std::make_shared<const Tuple<std::decay_t<Items>...>>(std::forward<Items>(items)...);
    }

    /// Combines two to eight hashes into one.
    static int CombineHashCodes(std::initializer_list<int> hashes);
};
