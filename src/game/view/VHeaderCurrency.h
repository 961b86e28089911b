#pragma once

#include "game/Forward.h"
#include "ui/Button.h"

namespace game {

// A counter of something that the club has, with a "+" to get more.
class VHeaderCurrency : public Button {
public:
    // `type` names the icon and, for watch(), a field of Team; it may be empty. `color` of the badge is "blue" or
    // "yellow".
    explicit VHeaderCurrency(std::string type = "money", std::string color = "blue");

    // Shows what the club owns of this type, and keeps it up to date. Null shows nothing.
    void watch(const Ref<Team>& team);
    // The "+". Taps count on the whole counter, not on the "+" itself. Screens where nothing is for sale hide it.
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
