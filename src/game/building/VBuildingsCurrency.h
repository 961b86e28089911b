#pragma once

#include "game/Forward.h"
#include "ui/Button.h"
#include "ui/ProgressBar.h"

namespace game {

// One of the club's resources above the map: a title, a bar with icon and quantity, and a "+" to get more. All of it is
// one button: set its own `click`, not that of the "+".
class VBuildingsCurrency : public Button {
public:
    // The side at which the icon is, and from which the bar fills.
    enum class Align { Left, Right };

    // `bar` is the colour of the bar, "yellow", "blue" or empty for none; `addColor` is that of the "+". The picture
    // "icon_" + `icon` is shown.
    VBuildingsCurrency(std::string bar, std::string icon, Align align_ = Align::Right, std::string addColor = "blue");

    const Align align;
    Text& title() const { return *_title; }
    Text& quantity() const { return *_quantity; }
    Button& addButton() const { return *_add; } // at the left end, unless the owner moves it

    // A whole number for animations. Changes show only when their owner sets the text of quantity().
    int value() const { return _value; }
    void setValue(double value);
    double progress() const { return _progressBar->progress(); }
    void setProgress(double progress) { _progressBar->setProgress(progress); }

    void setW(double w) override;

protected:
    void construct() override;
    void onStateChanged() override;

private:
    bool isRight() const { return align == Align::Right; }

    std::string _bar;
    std::string _iconName;
    std::string _addColor;
    Ref<ProgressBar> _progressBar;
    Text* _title = nullptr;
    Text* _quantity = nullptr;
    Ref<Button> _add;
    int _value = 0;
};

}
