#pragma once

#include "runtime/display/TextBox.h"
#include "ui/Forward.h"

namespace ui {

// How a text looks and how it fills its box. A copy shares nothing that can change.
struct TextSettings : TextFormat {
    // Shrinks the letters until they fit the box.
    bool autoScale = true;
    AutoSize autoSize = AutoSize::None;
    // The box grows with the text up to the largest size, 0 for any; beyond its width the text wraps, beyond its height
    // it shrinks.
    bool autoFill = false;
    unsigned maxWidth = 0;
    unsigned maxHeight = 0;
    bool capitalized = false;
    // Of the box: 0 keeps its width, and makes it as high as the letters.
    int width = 0;
    int height = 0;
    // For texts with letters that the bitmap font lacks.
    std::shared_ptr<const TextSettings> fallback = nullptr;
    // An outline, a shadow or a glow.
    Ref<Filter> style = nullptr;

    bool autoSizeH() const { return widthFollows(autoSize); }
    bool autoSizeV() const { return heightFollows(autoSize); }
    // Letters shrink only in a box that does not follow them.
    void setAutoSizeH(bool on) { follow(on, autoSizeV()); }
    void setAutoSizeV(bool on) { follow(autoSizeH(), on); }
    // The same otherwise.
    TextSettings aligned(HorizontalAlign align) const
    {
        auto other = *this;
        other.horizontalAlign = align;
        return other;
    }

    // Styles. Widths and blurs are parts of a letter's reach.
    static Ref<Filter> outline(double width = 0.25, Color color = 0, double alpha = 1);
    static Ref<Filter> shadow(double blur = 0.2, Point offset = { 2, 2 }, Color color = 0, double alpha = 0.5);
    static Ref<Filter> glow(double blur = 0.2, Color color = 0xffff00, double alpha = 0.5);

private:
    void follow(bool wide, bool high)
    {
        autoSize = sidesThatFollow(wide, high);
        autoScale = autoSize == AutoSize::None;
    }
};

}
