#pragma once

#include "core/Forward.h"
#include "runtime/Numbers.h"
#include "runtime/Value.h"

namespace core {

// A value that moves to another place in memory with each change, so that cheating tools can't find it there.
class SecureValue {
public:
    explicit SecureValue(Value value = {}) { setValue(std::move(value)); }

    const Value& value() const { return _held[0]; }
    void setValue(Value value) { _held = Value::list({ std::move(value) }); }

    // These return 0 if the value is no such number.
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
