/*
 * Declares a small dialog in which a player's post is picked from a set of choices; setup() takes
 * the player and the function that is given the chosen post.
 */
#pragma once

#include "game/view/VDialog.h"
#include "ui/SelectOf.h"

namespace game {

class VPlayerHeading;

// Gives a player another post, for premium currency.
class VPlayerPostChangeDialog : public VDialog {
public:
    struct Data {
        IfGiven<Ref<Player>> player {};
        IfGiven<Fn<void(const std::string& post)>> saveFn {}; // also has to close the dialog
    };

    // Runs before init(), so the class name is already there when the dialog is built.
    VPlayerPostChangeDialog() { classNames.push_back("small"); }

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    std::string chosen() const;
    void showChosen();

    Ref<Player> _player;
    Fn<void(const std::string& post)> _saveFn;

    Ref<VPlayerHeading> _heading;
    Ref<SelectOf<std::string>> _posts;
    Ref<Text> _description;
    Ref<Button> _save;
};

}
