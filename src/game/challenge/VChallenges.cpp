/*
 * Shows a zoomable map of the world with a marker for each opponent who has a spot on it, and
 * opens a card above the marker that is tapped. setup() takes partial data and may run often; it
 * reuses the markers and finds the selection again by position. Taps go through tap() to select(),
 * approach() or deselect(), which share _selected, and while a card is open the marker beneath it
 * is hidden. The map is not centred on its opponents until both setup() and resize() have run, in
 * either order, and cleanup() starts that wait again.
 */
#include "game/challenge/VChallenges.h"

#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/challenge/Challenge.h"
#include "game/team/Team.h"
#include "game/view/createLeft.h"
#include "game/view/warn.h"
#include "ui/Button.h"
#include "ui/viewAt.h"

#include <algorithm>

namespace game {

constexpr Point MAP { 1920, 1024 }, MIDDLE { 960, 512 };
// The right picture starts here, 64 left of the middle of the map, so it has to be 1024 wide to
// reach the edge at 1920.
constexpr double RIGHT_HALF = 896;
// Distances above the chosen opponent's position: of the middle of the view, and of the foot of his card.
constexpr double LOOK_ABOVE = 100, CARD_ABOVE = 50;
constexpr double CARD_SMALL = 0.9;
constexpr double STATE_PADDING = 10, RANKING_WIDTH = 180;

void VChallenges::init()
{
    VPage::init();
    auto& theme = G::theme();
    const auto& lang = G::lang();
    _window = make<Quad>(1, 1);
    setMask(_window);
    _map = add<Container>();
    _map->resize(MAP.x, MAP.y);
    for (std::size_t side = 0; side < _background.size(); ++side) {
        _background[side] = &_map->add<Image>(G::assets().emptyTexture);
        _background[side]->setX(side ? RIGHT_HALF : 0);
    }

    _zoom = make<ZoomManager>(_map.get());
    _zoom->setScaleMin(C::SPORT.challengesScaleMin);
    _zoom->setScaleMax(1);
    _zoom->updateTargetSize(Rectangle { 0, 0, MAP.x, MAP.y });
    _touch = make<TouchListener>(this);
    _touch->click = [this] { tap(); };

    _state = &add<Container>();
    _stateBackground = _state->put(theme.createScaleGridImage(theme.flatTexture));
    _rankingButton = _state->put(theme.createButton(lang.t("lib.general.ranking")));
    _rankingButton->addIconImage(theme.texture("stadium_small_medal"));
    _rankingButton->setW(RANKING_WIDTH);
    for (auto* line : { &_ranking, &_remaining }) {
        *line = _state->put(createLeft(theme.textSettingsWhite));
        (*line)->setAutoSizeH(true);
    }
    // Hidden until showState() finds a team to describe.
    _state->setVisible(false);
}

void VChallenges::beforeShow()
{
    VPage::beforeShow();
    showMapPictures();
}

// Shows the pictures of the map, which may have to be loaded first.
void VChallenges::showMapPictures()
{
    const auto& assets = G::assets();
    std::array halves { assets.getTexture("worldmap_background_left"), assets.getTexture("worldmap_background_right") };
    if (halves[0] && halves[1]) {
        // The halves overlap, which would show as a bright strip while the page fades.
        halves[0] = make<Texture>(*halves[0], Rectangle { 0, 0, RIGHT_HALF, MAP.y });
        for (std::size_t side = 0; side < halves.size(); ++side) {
            _background[side]->setTexture(halves[side]);
            _background[side]->readjustSize();
        }
        G::assets().uploadWorldMap();
        return showMap();
    }
    // The flag is still set when the callback below runs this method again, so a picture that is
    // missing even after loading ends the attempt here instead of starting an endless round of
    // loads.
    if (std::exchange(_loadsMap, true))
        return;
    showLoadingDelayed();
    // The flag has to be cleared before hideLoading(), which does nothing while it is set.
    G::assets().loadWorldMap().then(life(), [this] { showMapPictures(); }).always(life(), [this] {
        _loadsMap = false;
        hideLoading();
    });
}

// Shows the map as soon as no frame has to wait for its pictures.
void VChallenges::showMap()
{
    _map->setVisible(!G::assets().isUploading());
    if (!_map->visible())
        Loop::current().after(shown(), 10ms, [this] { showMap(); });
}

void VChallenges::markOwnClub()
{
    const auto& spots = C::MATCHMAKER_POSITIONS;
    // Spot 0 belongs to the manager's own club. Without it the club is left off the map and _own
    // stays null.
    if (spots.empty() || !spots[0])
        return;
    if (!_own) {
        _own = &_map->add<VChallenge>();
        _own->setTouchable(false);
        _own->setPosition(*spots[0]);
    }
    // This challenge exists only to carry the team, because a marker takes its club from a
    // challenge.
    const auto home = make<Challenge>();
    home->team = _team;
    _own->setup(home);
}

void VChallenges::hideLoading()
{
    if (!_loadsMap)
        VPage::hideLoading();
}

// A field that is not given keeps its last value, so setup({}) just draws everything again from
// what is known.
void VChallenges::setup(const Data& data)
{
    data.team.applyTo(_team);
    if (data.team.isGiven())
        markOwnClub();
    // The three actions are replaced together, which lets a later call with nothing but new
    // challenges leave them as they are.
    if (data.startFn.isGiven())
        _actions = { .teamFn = data.teamFn, .startFn = data.startFn, .replaceFn = data.replaceFn };
    data.challenges.applyTo(_challenges);
    data.rankingFn.applyTo(_rankingButton->click);

    // A selected opponent who was replaced stays selected, as the new one in the same place.
    const Ref<Challenge> remembered = _selected ? _selected->challenge() : nullptr;
    // The markers are dealt out afresh below, so the old pointer could soon stand for a different
    // opponent. Markers that are left over stay hidden in _markers for a later, longer list.
    _selected = nullptr;
    for (auto* marker : _markers)
        marker->setVisible(false);
    const auto& spots = C::MATCHMAKER_POSITIONS;
    std::size_t used = 0;
    for (const auto& challenge : _challenges) {
        // Opponents start at spot 1, so position 0 uses spots[1]. The sign needs its own test
        // below: position -1 would wrap round to spot 0 and land on the manager's own club.
        const auto spot = std::size_t(challenge->position) + 1;
        if (challenge->position < 0 || spot >= spots.size() || !spots[spot])
            continue;
        if (used == _markers.size())
            _markers.push_back(&_map->add<VChallenge>());
        auto& marker = *_markers[used++];
        marker.setVisible(true);
        marker.setup(challenge);
        marker.setPosition(spots[spot]->x, spots[spot]->y);
        if (remembered && challenge->position == remembered->position)
            _selected = &marker;
    }
    // If nobody holds the remembered position any more, _selected is null by now and this hides
    // the card.
    if (remembered)
        updateDetails();
    showState();
    if (std::exchange(_isHalfReady, true))
        center();
}

void VChallenges::showState()
{
    _state->setVisible(bool(_team));
    if (!_team)
        return;
    const auto& lang = G::lang();
    _ranking->setText(lang.t("match.matchmaker.ranking", { { "ranking", _team->ranking } }));
    // With no match left, the second line counts down to salaryTime instead of showing the matches
    // that remain.
    const bool canPlay = _team->matchLeft != 0;
    _remaining->setText(canPlay
            ? lang.t("match.matchmaker.remainingMatches",
                  Value::record({ { "matches", _team->matchLeft }, { "total", C::MAX_CHALLENGES() } }))
            : lang.t("match.matchmaker.newMatchesDelay",
                  Value::record({ { "time", Player::timeString(_team->salaryTime - TimeUtils::now()) } })));
    warn(*_remaining, !canPlay);
    // The new texts may be wider or narrower, and the bar is sized and centred by the longer one.
    layOutState();
}

void VChallenges::layOutState()
{
    // A button 180 wide puts the texts at 200; if the longer text is 150 wide, the bar becomes 370
    // wide and sits centred at the foot of the page.
    const double left = 2 * STATE_PADDING + _rankingButton->w();
    _rankingButton->setPosition(STATE_PADDING, STATE_PADDING);
    _ranking->setPosition(left, STATE_PADDING);
    _remaining->setPosition(left, STATE_PADDING + half(_rankingButton->h()));
    const double width = left + std::max(_ranking->width(), _remaining->width()) + 2 * STATE_PADDING;
    const double height = _rankingButton->h() + 2 * STATE_PADDING;
    _stateBackground->setSize(width, height);
    _state->setPosition(half(w() - width), h() - height);
}

void VChallenges::resize(double width, double height)
{
    VPage::resize(width, height);
    _window->setSize(width, height);
    // The smallest scale is updated after the new page size is known, and center() below then
    // reads it.
    _zoom->updateParentSize(Rectangle { 0, 0, width, height });
    _zoom->updateScaleMin();
    layOutState();
    if (std::exchange(_isHalfReady, true))
        center();
    else
        _zoom->centerAt(MIDDLE.x, MIDDLE.y, 1);
}

// With a selection, the map goes to that club and its card opens again. Otherwise the map jumps to
// full scale and glides out to the smallest scale.
void VChallenges::center()
{
    if (_selected) {
        _zoom->centerAt(_selected->x(), _selected->y(), _zoom->scaleMin());
        return showDetails();
    }
    if (_details)
        _details->setVisible(false);
    _zoom->centerAt(MIDDLE.x, MIDDLE.y, 1);
    _zoom->centerAt(MIDDLE.x, MIDDLE.y, _zoom->scaleMin(), 800ms);
}

void VChallenges::tap()
{
    if (auto* const marker = viewAt<VChallenge>(*this, _touch->stopPoint()))
        return select(*marker);
    // The second press of a double click comes while the card still opens, and has stopped the map on its way there.
    if (_selected && _details->alpha() < 1)
        return approach();
    // Climbs from the object that was hit towards the map. Meeting the card on the way means the
    // tap was on it or one of its parts, so it stays open; any other tap closes it.
    for (DisplayObject* hit = hitTest(_touch->stopPoint()); hit && hit != _map.get(); hit = hit->parent())
        if (hit == _details.get())
            return;
    deselect();
}

// For a club at y 500 the card reaches from 260 to 450, and the view is centred at 400, so both
// are near the middle.
void VChallenges::approach() { _zoom->centerAt(_selected->x(), _selected->y() - LOOK_ABOVE, 1, 500ms); }

// The marker chosen before has to reappear first, since updateDetails() hides only the new one.
void VChallenges::select(VChallenge& marker)
{
    if (_selected)
        _selected->setVisible(true);
    _selected = &marker;
    approach();
    showDetails();
}

// Needs _details to exist, which holds once something has been selected, because select() creates
// the card through showDetails().
void VChallenges::updateDetails()
{
    _details->setVisible(bool(_selected));
    _actions.team = _team;
    _actions.challenge = _selected ? _selected->challenge() : nullptr;
    _details->setup(_actions);
    if (_selected)
        _selected->setVisible(false);
}

// Shows the card of the selected opponent above his position, moved so that all of it is on the map.
void VChallenges::showDetails()
{
    if (!_details) {
        _details = make<VChallengeDetails>();
        _details->setPivot(VChallengeDetails::WIDTH / 2, VChallengeDetails::HEIGHT);
    }
    updateDetails();
    _map->addChild(_details);
    const double aside = VChallengeDetails::WIDTH / 2;
    // The pivot is the middle of the card's foot, so x stays within 200 to 1720 and y within 190
    // to 1024. A club at x 1900 gets its card at 1720, where it ends exactly at the map's right
    // edge.
    _details->setX(std::clamp(_selected->x(), aside, MAP.x - aside));
    _details->setY(std::clamp(_selected->y() - CARD_ABOVE, VChallengeDetails::HEIGHT, MAP.y));
    _details->setVisible(true);
    _details->setScale(CARD_SMALL);
    _details->setAlpha(0);
    tween(*_details, 400ms).to(SCALE, 1).to(ALPHA, 1);
}

void VChallenges::deselect()
{
    if (!_selected)
        return;
    _selected->setVisible(true);
    _selected = nullptr;
    _details->setup({ .challenge = nullptr });
    // Another opponent may be selected during the 200 ms of fading, and then the card must remain
    // visible.
    tween(*_details, 200ms).to(SCALE, CARD_SMALL).to(ALPHA, 0).onComplete([this](Animation&) {
        _details->setVisible(bool(_selected));
    });
}

// The page opens next time without a selection, and setup() and resize() must both run again
// before the map is centred on anything but its middle.
void VChallenges::cleanup()
{
    VPage::cleanup();
    if (_selected)
        _selected->setVisible(true);
    _selected = nullptr;
    if (_details)
        _details->setVisible(false);
    _isHalfReady = false;
}

}
