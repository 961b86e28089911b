/*
 * Puts the headings above the tree and keeps both in step: they get the same column width, and the
 * tree moves the headings when it scrolls.
 */
#include "game/tournament/VTournamentRounds.h"

#include "game/G.h"
#include "game/Theme.h"
#include "ui/Room.h"

namespace game {

constexpr double CARD_WIDTH = 230, CARD_HEIGHT = 94;
constexpr int COLUMNS = 4; // number of visible columns

void VTournamentRounds::construct()
{
    Container::construct();
    _header = &add<VTournamentHeader>(CARD_WIDTH);
    _tree = &add<VTournamentTree>(CARD_WIDTH, CARD_HEIGHT, 0, G::theme().gap);
    _tree->scrollFn = [this] { _header->scrollTo(_tree->content().x(), 0); };
}

void VTournamentRounds::setup(const std::vector<TournamentRound>& rounds, const VTournamentTree::Data& matches)
{
    // The headings come first, since the tree may scroll while it is set up and then moves them.
    _header->show(rounds);
    _tree->setup(matches);
}

void VTournamentRounds::cleanup()
{
    Container::cleanup();
    _tree->cleanup();
}

void VTournamentRounds::resize(double width, double height)
{
    Container::resize(width, height);
    // A width of 1000 gives columns of 250; at 800 they stay at 230, so fewer than four fit.
    const double column = std::max(CARD_WIDTH, std::floor(width / COLUMNS));
    Room room { { 0, 0, width, height } };
    fill(*_header, room.takeTop(VTournamentHeaderItem::HEIGHT, G::theme().gap));
    fill(*_tree, room);
    _header->setItemWidth(column);
    _tree->setItemWidth(column);
}

}
