#pragma once

#include "runtime/display/Quad.h"
#include "ui/Button.h"

namespace ui {

// A knob that slides between two labels, of which only the one beside it shows.
class ToggleSwitch : public BackedContainer {
public:
    ToggleSwitch();

    // After a press has turned it.
    Fn<void()> click;

    void addButton(Ref<Button> button) { _button = _content->put(std::move(button)); }
    void addLabelOn(Ref<Text> label) { _labelOn = _content->put(std::move(label)); }
    void addLabelOff(Ref<Text> label) { _labelOff = _content->put(std::move(label)); }
    Button* button() const { return _button.get(); }
    Text* labelOn() const { return _labelOn.get(); }
    Text* labelOff() const { return _labelOff.get(); }

    // The label "on" shows while it is not selected.
    bool selected() const { return _selected; }
    void setSelected(bool selected);
    bool enabled() const { return _enabled; }
    void setEnabled(bool enabled);

    void setW(double w) override;
    void setH(double h) override;
    // Without what lies beside its window.
    Rectangle boundsThrough(const Matrix& matrix) const override
    {
        return _window->boundsThrough(matrix * _window->matrix());
    }

private:
    void onClick();
    double knob() const { return _button ? getWidth(*_button) : 0; }
    double rest() const { return _selected ? knob() - w() : 0; }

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
