#pragma once

#include "game/Forward.h"
#include "ui/Button.h"

namespace game {

// How much the club has of something, with a "+" to get more.
class VHeaderCurrency : public Button {
public:
    // The badge is blue or yellow. Without a type there is no picture.
    explicit VHeaderCurrency(std::string type = "money", std::string color = "blue");

    // Shows what the club owns of its type, from now on; nothing for null.
    void follow(const Ref<Team>& team);
    // Hidden where nothing is for sale.
    Button& badge() const { return *_badge; }

protected:
    void construct() override;
    void onStateChanged() override;

private:
    const std::string _type;
    const std::string _color;
    Ref<Button> _badge;
    Handle _onTeam;
};

}
