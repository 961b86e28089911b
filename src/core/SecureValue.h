#pragma once

#include "core/Forward.h"
#include "runtime/Numbers.h"
#include "runtime/Value.h"

namespace core {

// A counter that cheats look for in memory: each change puts it at another place.
class SecureValue {
public:
    explicit SecureValue(Value value = {}) { setValue(std::move(value)); }

    const Value& value() const { return _held[0]; }
    void setValue(Value value) { _held = Value::list({ std::move(value) }); }

    // 0 when it holds something else.
    double number() const { return value().number(0); }
    std::int32_t integer() const { return whole<std::int32_t>(); }
    std::uint32_t uinteger() const { return whole<std::uint32_t>(); }

private:
    template <class Whole> Whole whole() const
    {
        const auto cut = Whole(toInt(number()));
        return cut == number() ? cut : 0;
    }

    Value _held;
};

}
