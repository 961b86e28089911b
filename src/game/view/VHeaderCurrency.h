#pragma once

#include "game/Forward.h"
#include "ui/Button.h"

namespace game {

// How much the club has of something, with a "+" to get more.
class VHeaderCurrency : public Button {
public:
    // The badge is blue or yellow. Without a type there is no picture.
    explicit VHeaderCurrency(std::string type = "money", std::string color = "blue");

    // Hidden where nothing is for sale.
    Button& badge() const { return *_badge; }

protected:
    void construct() override;
    void onStateChanged() override;

private:
    const std::string _type;
    const std::string _color;
    Ref<Button> _badge;
};

}
