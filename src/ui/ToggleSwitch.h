#pragma once

#include "runtime/display/Quad.h"
#include "ui/Button.h"

namespace ui {

// A switch with a sliding knob and two labels, of which only the one beside the knob is visible.
class ToggleSwitch : public BackedContainer {
public:
    ToggleSwitch();

    // Called after the user has toggled the switch, but not by setSelected().
    Fn<void()> click;

    // Add each part once, before setEnabled() and before setting the size, which places them.
    void addButton(Ref<Button> button) { _button = _content->put(std::move(button)); }
    void addLabelOn(Ref<Text> label) { _labelOn = _content->put(std::move(label)); }
    void addLabelOff(Ref<Text> label) { _labelOff = _content->put(std::move(label)); }
    Button* button() const { return _button.get(); }
    Text* labelOn() const { return _labelOn.get(); }
    Text* labelOff() const { return _labelOff.get(); }

    // Whether the switch is off: false shows the label "on", true the label "off".
    bool selected() const { return _selected; }
    void setSelected(bool selected);
    bool enabled() const { return _enabled; }
    void setEnabled(bool enabled);

    void setW(double w) override;
    void setH(double h) override;
    // The bounds of the visible part, without the hidden label.
    Rectangle boundsThrough(const Matrix& matrix) const override
    {
        return _window->boundsThrough(matrix * _window->matrix());
    }

private:
    void onClick();
    double knob() const { return _button ? getWidth(*_button) : 0; }
    double contentX() const { return _selected ? knob() - w() : 0; }

    Ref<Quad> _window;
    Ref<Container> _content;
    Ref<Button> _button;
    Ref<Text> _labelOn;
    Ref<Text> _labelOff;
    Ref<TouchListener> _touch;
    Handle _slide;
    bool _enabled = true;
    bool _selected = false;
};

}
