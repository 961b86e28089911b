#pragma once

#include "core/Forward.h"
#include "runtime/display/Quad.h"
#include "runtime/display/TextBox.h"

namespace core {

// A text that may be taller than its place. A finger or the wheel moves it.
class ScrolledText : public Group {
public:
    explicit ScrolledText(TextFormat format);

    TextBox& text() const { return *_text; }
    void resize(double width, double height);
    // Moves the text to y, but not beyond its ends.
    void scrollTo(double y);
    void scrollToEnd() { scrollTo(-_text->boxHeight()); }

    // Dispatched when the user touches the text or turns the wheel.
    Signal<> signalTouched;

protected:
    void construct() override;

private:
    const double _line;
    Quad* _ground; // gets the touches between the letters
    TextBox* _text;
};

}
