/*
 * Lays out the details of one chosen opponent, with figures and rewards at the left and buttons at
 * the right. construct() creates the parts once, setup() takes over the data and listens to the
 * challenge, and update() fills in the figures and spaces the buttons. A signal from the challenge
 * or its team runs update() again, which also renews the listener of the team.
 */
#include "game/challenge/VChallengeDetails.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/challenge/Challenge.h"
#include "game/team/Team.h"
#include "game/team/VTeamName.h"
#include "game/view/createLeft.h"
#include "ui/Button.h"

namespace game {

// The figures stand in two columns, at 14 and at 14 + 104 = 118. The buttons start at 212 and end
// one padding before the right edge.
constexpr double PADDING = 14, LINE = 32, FIGURE_WIDTH = 104;
constexpr double BUTTONS_LEFT = 212, BUTTONS_WIDTH = VChallengeDetails::WIDTH - PADDING - BUTTONS_LEFT;

void VChallengeDetails::construct()
{
    Container::construct();
    auto& theme = G::theme();
    const auto& lang = G::lang();
    const auto background = put(theme.createScaleGridImage(theme.flatTexture));
    background->setSize(WIDTH, HEIGHT);
    resize(WIDTH, HEIGHT);

    _name = &add<VTeamName>();
    _name->setPosition(PADDING, PADDING);
    _name->setW(BUTTONS_LEFT - 2 * PADDING);
    _ranking = addFigure("icon_small_ranking", PADDING, PADDING + LINE);
    _quality = addFigure("icon_small_quality", PADDING + FIGURE_WIDTH, PADDING + LINE);
    const auto rewards = put(createLeft(theme.textSettingsWhite));
    rewards->setText(LangUtils::label(lang, "match.matchmaker.rewards.title"));
    rewards->setPosition(PADDING, PADDING + 3 * LINE);
    _money = addFigure("icon_small_money", PADDING, PADDING + 4 * LINE);
    _fans = addFigure("icon_small_fans", PADDING + FIGURE_WIDTH, PADDING + 4 * LINE);

    _see = put(theme.createButton(lang.t("message.action.see")));
    // The handlers look up the challenge at the click, so they serve whichever one setup() gave
    // last. Without a challenge, or without a result from the function, the click gets a promise
    // that is already resolved.
    _see->click = [this] { return _challenge ? _teamFn(_challenge->team).value_or(resolvedWith()) : resolvedWith(); };
    _replace = put(theme.createButton(lang.t("match.matchmaker.action.replace")));
    _replace->click = [this] { return _challenge ? _replaceFn(_challenge).value_or(resolvedWith()) : resolvedWith(); };
    _start = put(theme.createButtonMain(lang.t("match.matchmaker.action.challenge")));
    _start->click = [this] { return _challenge ? _startFn(_challenge).value_or(resolvedWith()) : resolvedWith(); };
    for (const auto& button : { _see, _replace, _start }) {
        button->setX(BUTTONS_LEFT);
        button->setW(BUTTONS_WIDTH);
    }
}

IconLabel* VChallengeDetails::addFigure(const std::string& icon, double x, double y)
{
    const auto figure = put(G::theme().createIconLabelWhite(G::theme().texture(icon)));
    figure->setPosition(x, y);
    return figure.get();
}

void VChallengeDetails::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.challenge.applyTo(_challenge);
    data.teamFn.applyTo(_teamFn);
    data.startFn.applyTo(_startFn);
    data.replaceFn.applyTo(_replaceFn);
    _onChallenge = _challenge ? _challenge->signalUpdated.listen(life(), [this] { update(); }) : Handle();
    update();
}

void VChallengeDetails::update()
{
    // _opponent keeps the team of the last update, so that taps end only when the opponent is
    // another one, not when its figures change.
    const auto opponent = _challenge ? _challenge->team : nullptr;
    // Whoever holds a button meant the former opponent.
    if (std::exchange(_opponent, opponent) != opponent)
        endTaps();
    _onTeam = opponent ? opponent->signalUpdated.listen(life(), [this] { update(); }) : Handle();
    // This comes before the return below, so the button also follows the matches left while there
    // is no opponent.
    _start->setEnabled(_team && _team->matchLeft > 0);
    if (!opponent)
        return;
    const auto& lang = G::lang();
    const double quality = opponent->averageQuality();
    _name->setTeam(opponent);
    _ranking->setText(lang.number(opponent->ranking));
    _quality->setText(isSet(quality) ? LangUtils::rounded(lang, quality) : "?");
    _money->setText(lang.number(_challenge->money));
    _fans->setText(lang.number(_challenge->spectators));

    // The visibility has to be settled before the buttons are spaced, since it decides how many
    // share the height.
    _replace->setVisible(_replaceFn && _challenge->changeable());
    double y = PADDING;
    // `room` is the way from the first button to the last. With a height of 200 and buttons 40
    // high it is 200 - 28 - 40 = 132: three buttons stand at 14, 80 and 146, two at 14 and 146.
    // Either way the last one ends a padding above the lower edge.
    const double room = HEIGHT - 2 * PADDING - _start->h();
    const int others = _replace->visible() ? 2 : 1;
    for (const auto& button : { _see, _replace, _start })
        if (button->visible()) {
            button->setY(y);
            y += room / others;
        }
}

}
