#pragma once

#include "runtime/display/TextBox.h"
#include "runtime/display/TouchInput.h"

#include <functional>
#include <stdexcept>

// Returns the first descendant of class T that `fits` accepts, if given; or null. Hidden objects count, too.
template <class T> T* first(const runtime::Group& in, const std::function<bool(const T&)>& fits = {})
{
    for (const auto& child : in.children()) {
        if (auto* const found = dynamic_cast<T*>(child.get()); found && (!fits || fits(*found)))
            return found;
        if (auto* const group = dynamic_cast<runtime::Group*>(child.get()))
            if (T* const found = first<T>(*group, fits))
                return found;
    }
    return nullptr;
}

// Returns the text box with exactly this text, or null. Hidden ones count, too.
inline runtime::TextBox* find(runtime::Group& in, const std::string& text)
{
    for (const auto& child : in.children()) {
        const auto group = dynamic_cast<runtime::Group*>(child.get());
        if (const auto box = dynamic_cast<runtime::TextBox*>(group); box && box->text() == text)
            return box;
        if (runtime::TextBox* const found = group ? find(*group, text) : nullptr)
            return found;
    }
    return nullptr;
}

// Taps the middle of the text box with exactly this text. Throws if there is none. The stage needs no window.
inline void tap(runtime::Stage& stage, const std::string& text)
{
    const runtime::TextBox* const box = find(stage, text);
    if (!box)
        throw std::runtime_error("Nothing shows \"" + text + "\".");
    const std::vector<runtime::Ref<runtime::Stage>> stages { &stage };
    runtime::TouchInput input(stages);
    const runtime::Point place = box->toStage({ box->boxWidth() / 2, box->boxHeight() / 2 });
    input.press(1, place);
    input.release(1, place);
    input.dispatch(0);
}
