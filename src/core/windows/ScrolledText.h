#pragma once

#include "core/Forward.h"
#include "runtime/display/Quad.h"
#include "runtime/display/TextBox.h"

namespace core {

// A text that may be taller than the area that shows it. The user scrolls it with a finger or the wheel.
class ScrolledText : public Group {
public:
    explicit ScrolledText(TextFormat format);

    // After changing the text, call scrollTo() or resize().
    TextBox& text() const { return *_text; }
    void resize(double width, double height);
    // Puts the top of the text at y, which is 0 or less, but does not scroll beyond the ends.
    void scrollTo(double y);
    void scrollToEnd() { scrollTo(-_text->boxHeight()); }

    // Dispatched when the user touches the text or turns the wheel.
    Signal<> signalTouched;

protected:
    void construct() override;

private:
    const double _line; // the height by which the wheel scrolls for each line
    Quad* _ground; // gets the touches between the letters
    TextBox* _text;
};

}
