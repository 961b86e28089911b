#pragma once

#include "runtime/display/TextBox.h"
#include "ui/Forward.h"

namespace ui {

// The look of a text and how it fits its box.
struct TextSettings : TextFormat {
    // Whether letters shrink to fit the box.
    bool autoScale = true;
    AutoSize autoSize = AutoSize::None;
    // The box grows with the text, up to maxWidth and maxHeight, where 0 sets no limit. A longer text wraps, a higher
    // one shrinks.
    bool autoFill = false;
    unsigned maxWidth = 0;
    unsigned maxHeight = 0;
    bool capitalized = false; // shows all letters in upper case
    // The size of the box. Width 0 keeps the width; height 0 makes the box as high as the letters.
    int width = 0;
    int height = 0;
    // Its font, size, weight and style are used for texts with letters that the bitmap font lacks, and its colour if
    // the text would be white.
    std::shared_ptr<const TextSettings> fallback = nullptr;
    // The style of the letters: an outline, a shadow or a glow.
    Ref<Filter> style = nullptr;

    bool autoSizeH() const { return widthFollows(autoSize); }
    bool autoSizeV() const { return heightFollows(autoSize); }
    // Turn autoScale off if the box follows the text in either direction, and on otherwise.
    void setAutoSizeH(bool on) { setFittedSides(on, autoSizeV()); }
    void setAutoSizeV(bool on) { setFittedSides(autoSizeH(), on); }
    // Returns a copy with another alignment.
    TextSettings aligned(HorizontalAlign align) const
    {
        auto other = *this;
        other.horizontalAlign = align;
        return other;
    }

    // Styles for the letters. A width or blur of 1 reaches 16 points from the letters. The shadow's offset is in
    // points.
    static Ref<Filter> outline(double width = 0.25, Color color = 0, double alpha = 1);
    static Ref<Filter> shadow(double blur = 0.2, Point offset = { 2, 2 }, Color color = 0, double alpha = 0.5);
    static Ref<Filter> glow(double blur = 0.2, Color color = 0xffff00, double alpha = 0.5);

private:
    void setFittedSides(bool wide, bool high)
    {
        autoSize = sidesThatFollow(wide, high);
        autoScale = autoSize == AutoSize::None;
    }
};

}
