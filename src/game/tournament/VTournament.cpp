#include "game/tournament/VTournament.h"

#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/team/Team.h"
#include "game/tournament/TournamentEvent.h"
#include "game/tournament/VTournamentRewardItem.h"
#include "game/view/Boxed.h"

#include <numbers>

namespace game {

constexpr double CARD_WIDTH = 230, CARD_HEIGHT = 94;
constexpr int COLUMNS = 4; // that fill the page
constexpr double DESCRIPTION_WIDTH = 500, REWARDS_WIDTH = 400;
constexpr double GLOW_SCALE = 1.5;
constexpr Millis GLOW_TURN = 8s;

void VTournament::init()
{
    VPage::init();
    auto& theme = G::theme();
    const auto& lang = G::lang();
    addFog();
    title->setText(lang.t("tournament.title"));
    title->setVisible(false);
    initIntroduction();

    _header = make<VTournamentHeader>(CARD_WIDTH);
    addChild(_header);
    _tree = make<VTournamentTree>(CARD_WIDTH, CARD_HEIGHT, 0, theme.gap);
    _tree->scrollFn = [this] { _header->scrollTo(_tree->content().x(), 0); };
    addChild(_tree);

    _join = theme.createButtonMain(lang.t("tournament.action.join"));
    _custom = theme.createButton(lang.t("tournament.custom.title"));
    _leave = theme.createButton(lang.t("tournament.action.leave"), theme.texture("icon_black_quit"));
    _leave->alignRight = true;
    initEvent();
    _join->setW(Theme::buttonLargeW);
    _leave->setW(Theme::buttonMediumW);
    _custom->setW(Theme::buttonMediumW);
    for (const auto& button : { _join, _custom, _leave })
        addChild(button);
}

void VTournament::initIntroduction()
{
    auto& theme = G::theme();
    const auto& lang = G::lang();
    _description = theme.createTextWhite();
    _description->setWidth(DESCRIPTION_WIDTH);
    _description->setAutoSizeV(true);
    _description->setText(lang.t("tournament.description",
        Value::record({ { "teams", C::TOURNAMENT_TEAMS }, { "days", C::TOURNAMENT_STEPS } })));
    addChild(_description);
    _rewards = theme.createInfiniteList<VTournamentRewardItem>();
    addChild(_rewards);
    _picture = make<Image>(theme.texture("menu_tournament", "misc"));
    addChild(_picture);
    _waiting = theme.createTextWhite();
    _waiting->setAutoSizeV(true);
    addChild(_waiting);
}

void VTournament::initEvent()
{
    auto& theme = G::theme();
    const auto& lang = G::lang();
    _glow = make<Image>(theme.texture("gift_glow"));
    _glow->centerPivot();
    _glow->setScale(GLOW_SCALE);
    _glow->setTouchable(false);
    addChild(_glow);
    tween(*_glow, GLOW_TURN).to(ROTATION, 2 * std::numbers::pi).ease(linear).repeat(-1);
    _event = theme.createButtonMain(lang.t("tournament.event.title"));
    _event->addTag(theme.createIconLabelBlack(theme.texture("icon_premium")));
    _event->setW(Theme::buttonLargeW);
    addChild(_event);
    _help = theme.createButtonHelp();
    addChild(_help);
    _countdown = theme.createTextWhite();
    addChild(_countdown);
    _timer = make<Timer>(_countdown);
    _timer->formatter = [](Millis left) {
        return G::lang().t("tournament.event.startTime", Value::record({ { "time", left.count() } }));
    };
}

void VTournament::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.tournament.applyTo(_tournament);
    data.joinFn.applyTo(_join->click);
    data.joinCustomFn.applyTo(_custom->click);
    data.joinEventFn.applyTo(_event->click);
    data.infoEventFn.applyTo(_help->click);
    data.leaveFn.applyTo(_leave->click);
    _onTournament = _tournament ? _tournament->signalUpdated.listen(life(), [this] { update(); }) : Handle();

    const bool started = _tournament && _tournament->started(), waits = _tournament && !started;
    showFog(!started);
    _description->setVisible(!started);
    _rewards->setVisible(!started);
    _picture->setVisible(!started);
    _header->setVisible(started);
    _tree->setVisible(started);
    _waiting->setVisible(waits);
    _join->setVisible(!_tournament);
    _custom->setVisible(!_tournament && C::TOURNAMENT_CREATE_PRICE() > 0);
    _leave->setVisible(bool(_tournament));
    showEvent();

    const unsigned level = _tournament ? _tournament->level : _team ? unsigned(_team->level) : 1;
    const auto steps = _tournament ? _tournament->steps : VTournamentTree::Steps();
    const auto rounds = TournamentRound::of(steps, level, _tournament);
    _header->setRounds(rounds);
    InfiniteContainer::Items rewards;
    for (const auto& round : rounds | std::views::reverse)
        rewards.push_back(make<Boxed<TournamentRound>>(round));
    _rewards->setItems(std::move(rewards));
    if (waits)
        _waiting->setText(waitingText());
    resize(w(), h());
    _tree->setup({ .steps = steps, .selectFn = data.selectFn });
}

std::string VTournament::waitingText() const
{
    const auto& lang = G::lang();
    const auto& shown = *_tournament;
    if (shown.event)
        return lang.t("tournament.event.title") + "\n"
            + lang.t("tournament.startTime",
                Value::record({ { "time", Player::timeString(shown.startTime - TimeUtils::now()) } }));
    const int most = shown.maxTeams;
    const auto text = lang.t("tournament.notStarted", Value::record({ { "teams", most } })) + " ("
        + std::to_string(shown.nbTeams) + "/" + std::to_string(most) + ")";
    return shown.code.empty() ? text : lang.t("tournament.custom.code") + ": " + shown.code + "\n" + text;
}

void VTournament::showEvent()
{
    const auto event = _team ? _team->tournamentEvent : nullptr;
    const bool offered = !_tournament && event;
    for (DisplayObject* part : std::initializer_list<DisplayObject*> { _event.get(), _glow.get(), _countdown.get() })
        part->setVisible(offered);
    _help->setVisible(offered || (_tournament && !_tournament->started() && _tournament->event));
    if (!event)
        return;
    _timer->setTime(Millis(std::max(event->relativeTime(), 0.0)));
    _event->setTextTag(G::lang().number(event->price));
    _event->tag()->setVisible(event->price > 0);
    auto letters = _event->label()->settings();
    letters.horizontalAlign = event->price > 0 ? HorizontalAlign::Left : HorizontalAlign::Center;
    _event->label()->setSettings(letters);
    _event->setW(_event->w());
}

void VTournament::cleanup()
{
    VPage::cleanup();
    _tree->cleanup();
    _onTournament = {};
}

void VTournament::resize(double width, double height)
{
    VPage::resize(width, height);
    if (!_leave)
        return;
    const double gap = G::theme().gap, middle = half(width);
    _description->setX(middle - DESCRIPTION_WIDTH / 2);
    _description->setY(innerT());
    _rewards->setX(middle - REWARDS_WIDTH / 2);
    _rewards->setY(_description->y() + _description->height() + gap);
    _rewards->resize(REWARDS_WIDTH, double(C::TOURNAMENT_STEPS) * Theme::listItemHeight);

    const double buttons = innerB() - _join->h();
    _join->setX(middle - half(_join->w()));
    _custom->setX(innerL());
    _event->setX(innerR() - _event->w());
    _leave->setX(innerR() - _leave->w());
    for (const auto& button : { _join, _custom, _event, _leave })
        button->setY(buttons);
    _glow->setX(_event->x() + half(_event->w()));
    _glow->setY(buttons + half(_event->h()));
    _help->setX(innerR() - _help->w());
    _help->setY(buttons - gap - _help->h());
    _countdown->setWidth(_event->w() - _help->w() - gap);
    _countdown->setX(_event->x());
    _countdown->setY(_help->y() + half(_help->h() - _countdown->height()));
    _waiting->setX(innerL());
    _waiting->setWidth(innerW());
    _waiting->setY(buttons - gap - _waiting->height());

    // What is left between the rewards and what stands at the bottom.
    const double above = _rewards->y() + _rewards->h() + gap;
    const double below = _waiting->visible() ? _waiting->y() : buttons;
    _picture->scaleInBounds(unsigned(REWARDS_WIDTH), unsigned(std::max(below - gap - above, 1.0)));
    _picture->setX(middle - half(_picture->width()));
    _picture->setY(above + half(below - gap - above - _picture->height()));

    const double column = std::floor(innerW() / COLUMNS);
    _header->setX(innerL());
    _header->setY(innerT());
    _header->resize(innerW(), VTournamentHeaderItem::HEIGHT);
    _header->setItemWidth(column);
    _tree->setX(innerL());
    _tree->setY(innerT() + VTournamentHeaderItem::HEIGHT + gap);
    _tree->resize(innerW(), buttons - gap - _tree->y());
    _tree->setItemWidth(column);
}

}
