#pragma once

#include "game/tournament/TournamentRound.h"
#include "game/view/VItem.h"

namespace game {

// The name of a round, when it is played and what a win brings.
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

// A title over each column of a tree.
class VTournamentHeader : public ListOf<VTournamentHeaderItem::Item, InfiniteCarousel> {
public:
    explicit VTournamentHeader(double itemWidth, double itemSpacing = 0)
        : ListOf(rowsOf<VTournamentHeaderItem>(), itemWidth, itemSpacing)
    {
        scrollingX = false;
    }
};

}
