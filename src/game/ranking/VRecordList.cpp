/*
 * Shows records as two titled grids of tiles, one below the other in a single scroller.
 * setRecords() splits the list by position, not by type, and layOut() then stacks the sections
 * from the top down. The same layout runs again when the width changes.
 */
#include "game/ranking/VRecordList.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/ranking/VRecordItem.h"
#include "game/view/createLeft.h"
#include "ui/Image.h"

#include <algorithm>

namespace game {

constexpr int RECORD_COLUMNS = 3;
// Small enough for the first row of both sections to be visible without scrolling.
constexpr double GAP = 5, BETWEEN = 6;
constexpr std::ptrdiff_t TOURNAMENTS = 3;

void VRecordList::construct()
{
    Scroller::construct();
    scrollingX = false;
    const auto create = [this](const char* text) {
        Section section { put(createLeft(G::theme().textSettingsWhite)),
            add<ListOf<Record, InfiniteTiledList>>(
                InfiniteContainer::rowsOf<VRecordItem>(), 1, VRecordItem::HEIGHT, GAP, RECORD_COLUMNS) };
        section.title->setText(G::lang().t(text));
        // The grids get the full height of their rows in layOut(), and the outer scroller moves
        // them together.
        section.tiles->scrollingX = section.tiles->scrollingY = false;
        return section;
    };
    _tournaments = create("tournament.title");
    _leagues = create("league.title");
    _none = put(createLeft(G::theme().textSettingsWhiteSmall));
    _none->setText(G::lang().t("records.none"));
    _trophy = &content().add<Image>(G::theme().texture("menu_championship", "misc"));
}

void VRecordList::setRecords(const Records& records)
{
    // The limit keeps the split within the list if it has fewer than three records, as when it is
    // emptied.
    const auto middle = records.begin() + std::min(TOURNAMENTS, std::ssize(records));
    _tournaments.tiles->show({ records.begin(), middle });
    _leagues.tiles->show({ middle, records.end() });
    // An entirely empty list shows neither this text nor the trophy.
    _none->setVisible(!records.empty() && middle == records.end());
    layOut();
    scrollTo(0, 0);
}

void VRecordList::setW(double w)
{
    Scroller::setW(w);
    layOut();
}

void VRecordList::layOut()
{
    double y = 0;
    for (const auto* const section : { &_tournaments, &_leagues }) {
        auto& [title, tiles] = *section;
        title->setWidth(w());
        title->setY(y);
        y += title->height() + GAP;
        // Rounds up, so 7 records take 3 rows, and an empty grid takes none.
        const int rows = (tiles->count() + RECORD_COLUMNS - 1) / RECORD_COLUMNS;
        // With a width of 310, two gaps of 5 leave 300, so each tile is 100 wide. Rounding down
        // keeps three tiles within the row.
        tiles->setItemWidth(std::max(1.0, std::floor((w() - (RECORD_COLUMNS - 1) * GAP) / RECORD_COLUMNS)));
        tiles->setY(y);
        // Each row is counted with a gap below it: 3 rows are 3 * 205 = 615 high.
        tiles->resize(w(), rows * (VRecordItem::HEIGHT + GAP));
        y += tiles->h() + BETWEEN;
    }
    _none->setWidth(w());
    // Takes the place of the league tiles, whose grid has no height when this text is visible.
    _none->setY(_leagues.tiles->y());
    _trophy->setVisible(_none->visible());
    _trophy->setPosition(half(w() - _trophy->width()), y + _none->height() + BETWEEN);
    // The trophy is the lowest part when it is visible. Otherwise the content ends below the
    // leagues.
    content().resize(w(), _none->visible() ? _trophy->y() + _trophy->height() : y);
    update();
}

}
