#pragma once

#include "game/Forward.h"
#include "runtime/Timeline.h"
#include "ui/Action.h"
#include "ui/Container.h"
#include "ui/IfGiven.h"
#include "ui/Image.h"
#include "ui/Layout.h"

#include <array>

namespace game {

// The actions for the selected slot: a row of buttons that slides up at the bottom of the map.
class VBuildingActions : public Container {
public:
    struct Data {
        IfGiven<Ref<Building>> building {};
        IfGiven<Ref<Team>> team {};
        // Prices of the next slot.
        IfGiven<double> unlockPrice {};
        IfGiven<double> unlockPremiumPrice {}; // in premium currency; NaN if it can't be bought with that
        // A button is hidden if it has no function, or if the building doesn't allow its action now.
        IfGiven<Action> detailsFn {};
        IfGiven<Action> moveFn {};
        IfGiven<Action> cancelFn {};
        IfGiven<Action> deleteFn {};
        IfGiven<Fn<std::optional<Promise<>>(bool premium)>> unlockFn {};
        IfGiven<Action> buildFn {};
        IfGiven<Action> upgradeFn {};
        IfGiven<Action> accelerateFn {};
        IfGiven<Action> pickupFn {};
        IfGiven<Action> openFn {};
        IfGiven<Action> healsFn {}; // asks the guild for heals
        // Called at every tap on the row.
        IfGiven<Fn<void()>> clickFn {};
    };
    void setup(const Data& data);
    void cleanup() override;
    void setW(double w) override;

    // Slides the row in. Call setup() before: only the building and team that it has by now are watched for changes.
    Promise<> show();
    Promise<> hide();
    // Returns the button "unlock", "build", "upgrade", "accelerate" or "open"; null for any other name.
    Button* getButton(std::string_view name) const;

    // Places an icon over the upper edge of a large button, and moves the button's text down. Not to be repeated
    // for the same button.
    static void addIcon(Button& large, const Ref<Texture>& icon);

protected:
    void construct() override;

private:
    enum Id : std::size_t {
        DETAILS,
        MOVE,
        CANCEL,
        DELETE,
        UNLOCK,
        UNLOCK_PREMIUM,
        BUILD,
        UPGRADE,
        ACCELERATE,
        PICKUP,
        OPEN,
        HEALS,
        COUNT
    };
    struct Kind;
    static const std::array<Kind, COUNT> KINDS;

    Ref<Button> createButton(const Kind& kind);
    bool isPossible(Id id) const;
    void update();
    void showPrices();
    void watchStock();
    void watchPrice();
    void watchHeals();
    void showOpen();
    void updateLayout();
    void slide(double y, Millis time);

    std::array<Button*, COUNT> _buttons {};
    std::optional<LayoutHorizontal> _layout;
    Ref<Timeline> _sliding;
    Scope _watched; // listens to the building and the team while the row shows
    Scope _countdowns; // timers and tweens of times and prices that run down

    Ref<Building> _building;
    Ref<Team> _team;
    double _unlockPrice = NAN;
    double _unlockPremiumPrice = NAN;
    Fn<std::optional<Promise<>>(bool)> _unlockFn;
    Fn<void()> _clickFn;
    Ref<TouchListener> _touch;
};

}
