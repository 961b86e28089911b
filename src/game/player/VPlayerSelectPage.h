#pragma once

#include "game/player/VPlayerSelectItem.h"
#include "game/view/VPage.h"

namespace game {

// Base of pages on which the manager marks players of his squad, such as for a training. A tap on the left end of a row
// marks one player; a box marks them all.
class VPlayerSelectPage : public VPage {
public:
    using PlayerFn = Fn<void(const Ref<Player>& player)>;
    using PlayersFn = Fn<std::optional<Promise<>>(const std::vector<Ref<Player>>& players)>;

    void cleanup() override;
    void update() override { show(); }

protected:
    explicit VPlayerSelectPage(VPlayerSelectItem::Condition canSelect)
        : _canSelect(canSelect)
    {
    }

    // Adds the list, and the box that marks all players. Called once, by init().
    void addList(Ref<ListOf<Player>> list);
    // Sets the team, and calls update() whenever it changes later. The caller must call show() the first time.
    void setTeam(const IfGiven<Ref<Team>>& team);
    // Fills the page with the team.
    virtual void show() = 0;
    // show() must call this when there is a team. Updates the box that marks all players, which is ticked if all that
    // can be marked are. Also unmarks players who can't be marked any more.
    void showMarks();
    virtual void onMarked() { } // called when the marks may have changed

    const Ref<Team>& team() const { return _team; }
    PlayerFn _selectPlayerFn; // called for a tap elsewhere in a row, to open the player
    Ref<ListOf<Player>> _players;
    Ref<ButtonToggle> _selectAll;

private:
    void onTap(const Ref<Player>& player);
    void markAll();

    VPlayerSelectItem::Condition _canSelect;
    Ref<Team> _team;
    Handle _onTeam;
    Ref<TouchListener> _touch;
};

}
