#pragma once

#include "game/tournament/TournamentRound.h"
#include "game/view/VItem.h"

namespace game {

// Shows name, date and reward of a round.
class VTournamentHeaderItem : public RowOf<Boxed<TournamentRound>, VItem> {
public:
    static constexpr double HEIGHT = 60;

    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override;
    void show(const Ref<Item>& item) override;

private:
    Text* _name = nullptr;
    Text* _date = nullptr;
    Ref<IconLabel> _reward;
};

// The headings above the columns of a VTournamentTree. The owner scrolls them along with the tree.
class VTournamentHeader : public ListOf<VTournamentHeaderItem::Item, InfiniteCarousel> {
public:
    explicit VTournamentHeader(double itemWidth, double itemSpacing = 0)
        : ListOf(rowsOf<VTournamentHeaderItem>(), itemWidth, itemSpacing)
    {
        scrollingX = false;
    }
};

}
