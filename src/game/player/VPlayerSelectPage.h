#pragma once

#include "game/player/VPlayerSelectItem.h"
#include "game/view/VPage.h"

namespace game {

// A page with the squad, to mark players for what it does: one at a time at the left end of his row, or all of them.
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

    void addList(Ref<ListOf<Player>> list);
    void setTeam(const Given<Ref<Team>>& team);
    // Fills the page with the team.
    virtual void show() = 0;
    // The box for all is ticked when everybody is.
    void showMarks();
    virtual void onMarked() { }

    const Ref<Team>& team() const { return _team; }
    PlayerFn _selectPlayerFn;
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
