/*
 * Shows one of three states of the club's tournament: none yet, with the ways to join; joined but
 * not started, with a waiting text; or started, with the rounds. init() builds the parts for all
 * of them and hides the buttons, and setup() stores what it is given and decides what is visible.
 * A signal from the tournament runs setup() again with the stored values. layOut() places the
 * parts whatever the state, and reserves rows just for some that are visible.
 */
#include "game/tournament/VTournament.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/Building.h"
#include "game/team/Team.h"
#include "game/tournament/TournamentEvent.h"
#include "game/view/placeInside.h"
#include "ui/Button.h"

#include <numbers>

namespace game {

constexpr double PANEL_WIDTH = 580, DESCRIPTION_WIDTH = 500, REWARDS_WIDTH = 400;
constexpr double GLOW_SCALE = 1.5;
constexpr Millis GLOW_TURN = 8s;

void VTournament::init()
{
    VPage::init();
    auto& theme = G::theme();
    const auto& lang = G::lang();
    addStadium();
    title->setText(lang.t("tournament.title"));
    initIntroduction();

    _rounds = add<VTournamentRounds>();

    initEvent();
    _join = put(theme.createButtonMain(lang.t("tournament.action.join")));
    _join->setW(Theme::buttonLargeW);
    _custom = put(theme.createButton(lang.t("tournament.custom.title")));
    _custom->setW(Theme::buttonMediumW);
    _leave = put(theme.createButton(lang.t("tournament.action.leave"), theme.texture("icon_black_quit")));
    _leave->alignRight = true;
    _leave->setW(Theme::buttonMediumW);
    // Hides the parts that depend on a tournament. This has to come last, since cleanup() uses the
    // rounds and buttons made above.
    cleanup();
}

void VTournament::initIntroduction()
{
    auto& theme = G::theme();
    _panel = put(theme.createScaleGridImage(theme.flatTexture));
    _description = put(theme.createTextWhite());
    _description->setAutoSizeV(true);
    // The width is fixed and the height follows the text, so layOut() can ask for the height.
    _description->setWidth(DESCRIPTION_WIDTH);
    _rewards = put(theme.createListOf<VTournamentRewardItem>());
    _picture = add<Image>(theme.texture("menu_tournament", "misc"));
    _waiting = put(theme.createTextWhite());
    _waiting->setAutoSizeV(true);
}

void VTournament::initEvent()
{
    auto& theme = G::theme();
    const auto& lang = G::lang();
    // The container has no size, so the glow doesn't affect the layout.
    _glow = add<Container>();
    _glow->resize(0, 0);
    _glow->setTouchable(false);
    auto& light = _glow->add<Image>(theme.texture("gift_glow"));
    light.centerPivot();
    light.setScale(GLOW_SCALE);
    // A full turn ends at the angle where it began, so the endless repetition shows no jump.
    tween(light, GLOW_TURN).to(ROTATION, 2 * std::numbers::pi).ease(linear).repeat(-1);
    _event = put(theme.createButtonMain(lang.t("tournament.event.title")));
    _event->addTag(theme.createIconLabelBlack(theme.texture("icon_premium")));
    _event->setW(Theme::buttonLargeW);
    _help = put(theme.createButtonHelp());
    _countdown = put(theme.createTextWhite());
    _timer = make<Timer>(_countdown);
    _timer->formatter = [](Millis left) {
        return G::lang().t("tournament.event.startTime", Value::record({ { "time", left.count() } }));
    };
}

void VTournament::setup(const Data& data)
{
    // Parts of the data that are left out keep their stored values, which is what makes update()
    // with empty data work.
    data.team.applyTo(_team);
    data.tournament.applyTo(_tournament);
    data.joinFn.applyTo(_join->click);
    data.joinCustomFn.applyTo(_custom->click);
    data.joinEventFn.applyTo(_event->click);
    data.infoEventFn.applyTo(_help->click);
    data.leaveFn.applyTo(_leave->click);
    // Listens to the tournament now shown; without one the handle is empty.
    _onTournament = _tournament ? _tournament->signalUpdated.listen(life(), [this] { update(); }) : Handle();

    const bool started = _tournament && _tournament->started(), waits = _tournament && !started;
    showFog(!started);
    for (auto* part : each(_panel, _description, _rewards, _picture))
        part->setVisible(!started);
    _rounds->setVisible(started);
    _waiting->setVisible(waits);
    _join->setVisible(!_tournament);
    // A price of 0 for creating a tournament hides this button too.
    _custom->setVisible(!_tournament && C::TOURNAMENT_CREATE_PRICE() > 0);
    _leave->setVisible(bool(_tournament));
    showEvent();
    // A size of 0 counts as unknown and gives way to the usual number of clubs. The text takes the
    // number of rounds as the number of days, so 16 clubs play for 4 days.
    const int clubs = _tournament && _tournament->maxTeams ? _tournament->maxTeams : int(C::TOURNAMENT_TEAMS);
    _description->setText(G::lang().t(
        "tournament.description", { { "teams", clubs }, { "days", TournamentRound::expected(_tournament) } }));

    // A loaded tournament brings its own level, which may differ from that of the manager's club.
    // Without tournament and club, level 1 stands in.
    const unsigned level = _tournament ? _tournament->level : _team ? unsigned(_team->level) : 1;
    const auto steps = _tournament ? _tournament->steps : VTournamentTree::Steps();
    const auto rounds = TournamentRound::of(steps, level, _tournament);
    _rounds->setup(rounds, { .steps = steps, .selectFn = data.selectFn });
    // Lists the final first. The parentheses matter: with braces this would become a vector of two
    // iterators.
    _rewards->show(std::vector(rounds.rbegin(), rounds.rend()));
    if (waits)
        _waiting->setText(waitingText());
}

std::string VTournament::waitingText() const
{
    const auto& lang = G::lang();
    const auto& shown = *_tournament;
    // The start time includes the draw, so its 60,000 milliseconds are taken off: a start in 10
    // minutes shows as 9. The result doesn't fall below a minute, even if the time has passed.
    const double left = std::max(shown.startTime - Tournament::DRAW_TIME - TimeUtils::now(), C::MINUTE);
    if (shown.event)
        return lang.t("tournament.event.title") + "\n"
            + lang.t("tournament.event.startTime", Value::record({ { "time", left } }));
    const int most = shown.maxTeams;
    const auto joined = " (" + std::to_string(shown.nbTeams) + "/" + std::to_string(most) + ")";
    // A private tournament starts at the time that its founder chose. Free places go to clubs that nobody plays.
    if (!shown.code.empty())
        return LangUtils::label(lang, "tournament.custom.code", shown.code) + "\n"
            + lang.t("tournament.startTime",
                Value::record({ { "time", Building::timeString(nearest(left / C::MINUTE) * C::MINUTE) } }))
            + joined;
    return lang.t("tournament.notStarted", Value::record({ { "teams", most } })) + joined;
}

void VTournament::showEvent()
{
    const auto event = _team ? _team->tournamentEvent : nullptr;
    // An event is offered just while the club is in no tournament.
    const bool offered = !_tournament && event;
    for (auto* part : each(_event, _glow, _countdown))
        part->setVisible(offered);
    // The help also stays while the club waits for an event that it has joined.
    _help->setVisible(offered || (_tournament && !_tournament->started() && _tournament->event));
    if (!event)
        return;
    // An event whose start has passed counts as 0 milliseconds away, not as a negative time.
    _timer->setTime(Millis(std::max(event->relativeTime(), 0.0)));
    _event->setTextTag(G::lang().number(event->price));
    _event->tag()->setVisible(event->price > 0);
    // A free event has no price tag, so its label moves to the centre of the button.
    _event->label()->setSettings(
        _event->label()->settings().aligned(event->price > 0 ? HorizontalAlign::Left : HorizontalAlign::Center));
    _event->setW(_event->w());
}

void VTournament::cleanup()
{
    VPage::cleanup();
    _rounds->cleanup();
    // Ends the listening, so that an update of the tournament doesn't bring the hidden parts back.
    _onTournament = {};
    // Until the next tournament is loaded, nobody knows which of these the manager may use.
    for (auto* part : each(_waiting, _join, _custom, _leave, _event, _glow, _countdown, _help))
        part->setVisible(false);
}

void VTournament::layOut(Room inner)
{
    const double gap = G::theme().gap;
    const Room buttons = inner.takeBottom(_join->h(), gap);
    ui::place(*_join, buttons, HorizontalAlign::Center);
    ui::place(*_custom, buttons);
    ui::place(*_event, buttons, HorizontalAlign::Right);
    // The event and leave buttons can share this place, because one needs a club without a
    // tournament and the other a club with one.
    ui::place(*_leave, buttons, HorizontalAlign::Right);
    // The glow has no size of its own, so its position is the point around which the light turns:
    // the middle of the event button.
    _glow->setPosition(_event->x() + half(_event->w()), _event->y() + half(_event->h()));
    // Works on a copy of the room, so the rounds below still get the full height.
    Room offer = Room(inner).takeBottom(_help->h()).takeRight(_event->w());
    ui::place(*_help, offer.takeRight(_help->w(), gap), HorizontalAlign::Right);
    spread(*_countdown, offer);
    fill(*_rounds, inner);

    if (_waiting->visible()) {
        // The width comes first, since the height asked for next depends on how the text wraps.
        _waiting->setWidth(inner.width);
        ui::place(*_waiting, inner.takeBottom(_waiting->height(), gap));
    }
    if (_help->visible())
        inner.takeBottom(_help->h(), gap);
    // The panel takes the height before the margins are cut off below, and so reaches beyond the
    // texts on it.
    fill(*_panel, { inner.x + half(inner.width - PANEL_WIDTH), inner.y, PANEL_WIDTH, inner.height });
    inner.takeTop(gap);
    inner.takeBottom(2 * gap);
    ui::place(*_description, inner.takeTop(_description->height(), gap), HorizontalAlign::Center);
    // The height follows the number of rows, which setup() has filled in.
    Room rewards = inner.takeTop(_rewards->count() * Theme::listItemHeight, gap);
    rewards.takeLeft(half(rewards.width - REWARDS_WIDTH));
    fill(*_rewards, rewards.takeLeft(REWARDS_WIDTH));
    placeInside(*_picture, inner, GROWN);
}

}
