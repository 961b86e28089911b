#pragma once

#include "ui/Forward.h"

namespace ui {

// A plain value as an item of a list or a select.
template <class T> class Boxed final : public Object {
public:
    explicit Boxed(T held)
        : value(std::move(held))
    {
    }
    // Null for what holds something else.
    static const T* in(const Ref<Object>& object)
    {
        const auto* const box = dynamic_cast<const Boxed*>(object.get());
        return box ? &box->value : nullptr;
    }

    const T value;
};

}
