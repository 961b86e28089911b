#pragma once

#include "runtime/Object.h"
#include "runtime/Optionally.h"
#include "runtime/Ref.h"

#include <type_traits>

namespace runtime {

template <class Signature> class Fn;

// A stored callback. Copies share one closure and compare equal. The closure lives until its call returns, even if the
// call replaces or clears the Fn. Functions with fewer parameters are accepted, too.
template <class R, class... Args> class Fn<R(Args...)> {
public:
    Fn() = default;
    Fn(std::nullptr_t) { }
    template <class F>
        requires(!std::same_as<std::remove_cvref_t<F>, Fn> && !std::same_as<std::remove_cvref_t<F>, std::nullptr_t>)
    Fn(F&& function)
        : _closure(make<Made<std::decay_t<F>>>(std::forward<F>(function)))
    {
    }

    // An empty Fn does nothing and returns an empty value.
    R operator()(Args... args) const
    {
        const auto closure = _closure;
        if (closure)
            return closure->call(std::forward<Args>(args)...);
        return R();
    }

    explicit operator bool() const { return bool(_closure); }
    bool operator==(const Fn& other) const { return _closure == other._closure; }
    bool operator==(std::nullptr_t) const { return !_closure; }

private:
    struct Closure : Object {
        virtual R call(Args... args) = 0;
    };

    template <class F> struct Made final : Closure {
        template <class G>
        explicit Made(G&& given)
            : function(std::forward<G>(given))
        {
        }
        R call(Args... args) override
        {
            if constexpr (std::is_void_v<R>)
                optionally(function, std::forward<Args>(args)...);
            else
                return optionally(function, std::forward<Args>(args)...);
        }
        F function;
    };

    Ref<Closure> _closure;
};

}
