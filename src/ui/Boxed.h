#pragma once

#include "ui/Forward.h"

namespace ui {

// Wraps a plain value, so that a list or a select can hold it.
template <class T> class Boxed final : public Object {
public:
    explicit Boxed(T held)
        : value(std::move(held))
    {
    }
    // Returns null if the object doesn't hold a T.
    static const T* in(const Ref<Object>& object)
    {
        const auto* const box = dynamic_cast<const Boxed*>(object.get());
        return box ? &box->value : nullptr;
    }

    const T value;
};

}
