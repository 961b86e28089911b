#pragma once

#include "runtime/Ref.h"
#include "runtime/Value.h"

namespace runtime {

// A text, a number, bytes or any other data in a place that holds unlike things.
class Box final : public Object {
public:
    explicit Box(Value held)
        : value(std::move(held))
    {
    }

    const Value value;
};

inline Ref<Object> boxed(Value value) { return make<Box>(std::move(value)); }

// Undefined for what is no box.
inline Value unboxed(const Ref<Object>& object)
{
    const auto* box = dynamic_cast<const Box*>(object.get());
    return box ? box->value : Value();
}

}
