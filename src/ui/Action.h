#pragma once

#include "core/Promise.h"
#include "ui/Forward.h"

namespace ui {

// The action of a press. If the function returns a promise, the presser waits for it; any other result is ignored.
class Action {
public:
    Action() = default;
    Action(std::nullptr_t) { }
    template <class F>
        requires(!std::same_as<std::remove_cvref_t<F>, Action> && std::invocable<F&>)
    Action(F function)
    {
        if constexpr (requires { function == nullptr; }) {
            if (function == nullptr)
                return;
        }
        _run = [function = std::move(function)]() mutable -> std::optional<Promise<>> {
            if constexpr (std::convertible_to<decltype(function()), std::optional<Promise<>>>)
                return function();
            else
                return function(), std::nullopt;
        };
    }

    // Returns the promise to wait for, if there is one. An empty action does nothing.
    std::optional<Promise<>> operator()() const { return _run(); }
    explicit operator bool() const { return bool(_run); }
    // Copies of one action are equal, and so are empty actions.
    bool operator==(const Action&) const = default;

private:
    Fn<std::optional<Promise<>>()> _run;
};

}
