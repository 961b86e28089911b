#pragma once

#include "runtime/display/Group.h"

// Returns the first descendant of that class, or null.
template <class T> T* find(const runtime::Group& in)
{
    for (const auto& child : in.children()) {
        auto* const group = dynamic_cast<runtime::Group*>(child.get());
        if (auto* const found = dynamic_cast<T*>(group))
            return found;
        if (auto* const found = group ? find<T>(*group) : nullptr)
            return found;
    }
    return nullptr;
}
