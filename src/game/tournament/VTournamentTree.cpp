/*
 * Shows the matches of a knockout tournament as columns of cards, each card midway between the two
 * that lead to it. Cards exist just for places that have been in view: placeCards() takes them
 * from _free, and recycleCards() puts them back. Scrolling runs through updateViewport(), which
 * adapts the height to the first visible round before it places the cards. Drags go up and down
 * until one turns sideways, and then end at a whole column.
 */
#include "game/tournament/VTournamentTree.h"

#include "game/match/Match.h"
#include "runtime/Numbers.h"
#include "runtime/Tween.h"

#include <cmath>

namespace game {

// A drag changes the column if it goes further sideways than SIDEWAYS and less far up or down than UPRIGHT.
constexpr double SIDEWAYS = 100, UPRIGHT = 50;
constexpr Millis SNAP_TIME = 200ms;

VTournamentTree::VTournamentTree(double itemWidth, double itemHeight, double spacingH, double spacingV)
    : _itemWidth(itemWidth)
    , _itemHeight(itemHeight)
    , _spacingH(spacingH)
    , _spacingV(spacingV)
{
    scrollingX = false;
    inertia = 1;
}

void VTournamentTree::setup(const Data& data)
{
    const auto rounds = _steps.size();
    data.steps.applyTo(_steps);
    data.selectFn.applyTo(_selectFn);
    // A card in use keeps its match in placeCards(), so the cards go back first to take up the new
    // matches.
    recycleCards();
    // An update of the same tournament keeps the scroll position.
    _steps.size() == rounds ? updateViewport() : scrollToOwnMatch();
}

void VTournamentTree::cleanup()
{
    Scroller::cleanup();
    // Without rounds, the next tournament counts as a new one in setup() and scrolls to the club's
    // own match.
    _steps.clear();
    recycleCards();
}

void VTournamentTree::setItemWidth(double width)
{
    _itemWidth = width;
    // Waiting cards need the new width too, since they are reused without being resized.
    for (const auto& card : _free)
        card->setW(width);
    for (const auto& [place, card] : _cards)
        card->setW(width);
    recycleCards();
    scrollToOwnMatch();
}

VTournamentTree::Place VTournamentTree::nextOwnMatch() const
{
    Place found { 0, 0 };
    Ref<Match> own;
    for (int column = 0; column < int(_steps.size()); ++column)
        for (int row = 0; row < int(_steps[std::size_t(column)].size()); ++row)
            if (const auto& match = _steps[std::size_t(column)][std::size_t(row)];
                match && match->own() && (!own || own->finished())) {
                own = match;
                found = { column, row };
            }
    return own ? found : Place { -1, -1 };
}

void VTournamentTree::scrollToOwnMatch()
{
    // Without a size there is no middle to scroll to; setItemWidth() tries again later.
    if (_steps.empty() || w() <= 0 || h() <= 0)
        return;
    content().setW(double(_steps.size()) * columnWidth() - _spacingH);
    content().setH(double(_steps.front().size()) * (_itemHeight + _spacingV) - _spacingV);
    const auto [column, row] = nextOwnMatch();
    if (column < 0) {
        scrollTo(0, 0);
        return updateViewport();
    }
    // Sideways comes first: the height of the content and cardY() depend on the first visible
    // column, so the vertical position can be worked out only after the update.
    scrollTo(-(column * columnWidth() - half(w())), 0);
    updateViewport();
    scrollTo(content().x(), -(cardY(column, row) + half(_itemHeight) - half(h())));
    updateViewport();
}

double VTournamentTree::cardY(int column, int row) const
{
    // The distance between cards doubles with each column. With column 0 first and a pitch of 104,
    // the first card of column 1 is at 0.5 * 104 = 52, midway between rows 0 and 1. During a
    // sideways scroll the exponent is a fraction, so the cards glide.
    const double pitch = _itemHeight + _spacingV, apart = std::exp2(column - firstColumn());
    return (apart / 2 - 0.5 + row * apart) * pitch;
}

void VTournamentTree::updateViewport()
{
    // Moving or resizing the content may lead back here, so a nested call returns at once. The
    // check for rounds must stay in front, or the flag would be set and never cleared.
    if (_steps.empty() || std::exchange(_layingOut, true))
        return;
    content().setX(nearest(inBoundsX(content().x())));
    fitHeight();
    Scroller::updateViewport();
    placeCards();
    _layingOut = false;
    scrollFn();
}

// Adapts the content's height to the first visible round, and keeps the same part in the middle of the window.
void VTournamentTree::fitHeight()
{
    // The first column can lie outside the tree while the content is dragged beyond its edge.
    const int column = std::clamp(int(firstColumn()), 0, int(_steps.size()) - 1);
    const double height = cardY(column, int(_steps[std::size_t(column)].size())) - _spacingV, former = content().h();
    if (height == former || former <= 0)
        return;
    // The middle is kept as a share of the height: at a window of 400, a position of -211 and a
    // height of 822 it is 0.5, so a new height of 406 leads to -3.
    const double middle = (half(h()) - content().y()) / former;
    content().setH(height);
    content().setY(inBoundsY(half(h()) - middle * height));
}

void VTournamentTree::placeCards()
{
    const Rectangle seen { -content().x(), -content().y(), w(), h() };
    const auto isSeen = [&](const Place& place) {
        const double x = place.first * columnWidth(), y = cardY(place.first, place.second);
        return x < seen.right() && x + _itemWidth > seen.x && y < seen.bottom() && y + _itemHeight > seen.y;
    };
    // Frees cards out of view before others are needed, so that fewer new ones are made.
    recycleCards([&](const Place& place) { return !isSeen(place); });
    for (int column = 0; column < int(_steps.size()); ++column)
        for (int row = 0; row < int(_steps[std::size_t(column)].size()); ++row) {
            if (!isSeen({ column, row }))
                continue;
            // A place that just came into view gets an empty entry here, which is filled below.
            auto& card = _cards[{ column, row }];
            if (!card) {
                if (_free.empty()) {
                    auto& made = content().add<VTournamentMatchItem>();
                    made.resize(_itemWidth, _itemHeight);
                    made.clickFn = [this](const Ref<Match>& match) { _selectFn(match); };
                    _free.push_back(made);
                }
                card = _free.back();
                _free.pop_back();
                card->setVisible(true);
                card->setMatch(_steps[std::size_t(column)][std::size_t(row)]);
            }
            // Cards already in view are moved as well, because their height changes with the first
            // column.
            card->setPosition(column * columnWidth(), nearest(cardY(column, row)));
        }
}

void VTournamentTree::recycleCards(const Fn<bool(const Place&)>& isFree)
{
    std::erase_if(_cards, [&](const auto& each) {
        const auto& [place, card] = each;
        if (!isFree(place))
            return false;
        // The card stays in the content, hidden, until placeCards() takes it again.
        card->setVisible(false);
        _free.push_back(card);
        return true;
    });
}

// Doesn't leave the tree between two columns.
void VTournamentTree::stopScroll()
{
    if (_snap)
        _snap->complete();
    Scroller::stopScroll();
}

void VTournamentTree::onMove()
{
    const Point way { touch().stopPoint().x - touch().startPoint().x, touch().stopPoint().y - touch().startPoint().y };
    // A drag of 120 sideways and 30 down turns sideways; with 60 down it doesn't. Once turned, it
    // stays so until the finger is lifted, and without inertia.
    if (!scrollingX && std::abs(way.x) > SIDEWAYS && std::abs(way.y) < UPRIGHT) {
        scrollingX = true;
        inertia = 0;
    }
    Scroller::onMove();
}

void VTournamentTree::onUp()
{
    Scroller::onUp();
    if (!scrollingX)
        return;
    const double y = content().y();
    // A first column of 1.6 leads to column 2.
    _snap = Ref<Animation>(scrollTo(-nearest(firstColumn()) * columnWidth(), y, SNAP_TIME));
    // On the way fitHeight() moves the content up or down, unless the content returns from beyond its edge.
    if (inBoundsY(y) == y)
        endTweensOf(content(), Y);
    // The next drag starts with up and down again, as set in the constructor.
    scrollingX = false;
    inertia = 1;
}

}
