#pragma once

#include "game/tournament/VTournamentMatchItem.h"
#include "ui/IfGiven.h"
#include "ui/Scroller.h"

#include <map>

namespace game {

// Shows the matches of a tournament as a tree, with a column for each round. It scrolls vertically, and by whole
// columns after a clear drag to the side. The first visible column has no gaps; in later ones each match is centered
// between the two that lead to it.
class VTournamentTree : public Scroller {
public:
    using Steps = std::vector<std::vector<Ref<Match>>>;

    struct Data {
        IfGiven<Steps> steps {}; // first round first
        IfGiven<Fn<void(const Ref<Match>&)>> selectFn {};
    };

    VTournamentTree(double itemWidth, double itemHeight, double spacingH = 0, double spacingV = 0);

    Fn<void()> scrollFn; // called after each step of a scroll and each new layout

    // Shows the matches. If the number of rounds has changed, also scrolls to the next match of the manager's club.
    void setup(const Data& data);
    void cleanup() override;
    void stopScroll() override;
    void setItemWidth(double width); // also scrolls to the next match of the manager's club

protected:
    void onMove() override;
    void onUp() override;
    void updateViewport() override;

private:
    using Place = std::pair<int, int>; // column and row

    double columnWidth() const { return _itemWidth + _spacingH; }
    // The first visible column, with a fraction while scrolling sideways.
    double firstColumn() const { return -content().x() / columnWidth(); }
    double cardY(int column, int row) const;
    // Returns the first unfinished match of the manager's club, or else its last one; { -1, -1 } if it has none.
    Place nextOwnMatch() const;

    void scrollToOwnMatch();
    void fitHeight();
    void placeCards();
    void recycleCards(const Fn<bool(const Place&)>& isFree = [] { return true; });

    double _itemWidth;
    double _itemHeight;
    double _spacingH;
    double _spacingV;
    Steps _steps;
    Fn<void(const Ref<Match>&)> _selectFn;
    // From the last place to the first, so that recycled cards return to their places: a tap isn't lost when the
    // matches are loaded again.
    std::map<Place, Ref<VTournamentMatchItem>, std::greater<>> _cards;
    std::vector<Ref<VTournamentMatchItem>> _free;
    Ref<Animation> _snap; // the last scroll to a whole column
    bool _layingOut = false;
};

}
