#pragma once

#include "runtime/Ref.h"
#include "runtime/Value.h"

namespace runtime {

// Holds any Value where an Object is expected.
class Box final : public Object {
public:
    explicit Box(Value held)
        : value(std::move(held))
    {
    }

    const Value value;
};

inline Ref<Object> boxed(Value value) { return make<Box>(std::move(value)); }

// Returns undefined if the object is not a Box.
inline Value unboxed(const Ref<Object>& object)
{
    const auto* box = dynamic_cast<const Box*>(object.get());
    return box ? box->value : Value();
}

}
