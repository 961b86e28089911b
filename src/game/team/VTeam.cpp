/*
 * Builds the page once in init(), fills it from the data in setup(), and shows it again whenever
 * the displayed team signals an update. show() writes the contents and decides which buttons
 * appear, then calls stack(), because the heights of the parts depend on what they contain. A
 * change of the page's size comes in through layOut() and ends in stack() as well. The page can do
 * without the manager's team: its name is then not written and no invitation is offered.
 */
#include "game/team/VTeam.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/country/VFlag.h"
#include "game/guild/Guild.h"
#include "game/market/VGearsList.h"
#include "game/match/VMatchResult.h"
#include "game/player/VPlayerGeneralItem.h"
#include "game/team/Team.h"
#include "game/team/VTeamComparison.h"
#include "ui/Button.h"

namespace game {

constexpr double NAME_SCALE = 1.2;

void VTeam::init()
{
    VPage::init();
    addStadium();
    auto& theme = G::theme();
    _scroller = add<Scroller>();
    _scroller->scrollingX = false;
    _head = _scroller->add<Container>();
    _shirts = &_head->add<VMatchResult>();
    // The shirts set the height of the head, in which flags and names are centred or fitted later.
    _head->setH(_shirts->h());
    for (const bool right : { false, true }) {
        // Both names are aligned towards the shirts in the middle: the left one ends there, the
        // right one begins there.
        const auto letters = theme.textSettingsWhite.aligned(right ? HorizontalAlign::Left : HorizontalAlign::Right);
        _names[right] = _head->put(theme.createText(letters)).get();
        _flags[right] = &_head->add<VFlag>();
    }
    _comparison = _scroller->add<VTeamComparison>();
    _gears = _scroller->add<VGearsList>();
    _squadTitle = _scroller->put(theme.createTextWhite());
    _squadTitle->setText(G::lang().t("team.carac.players"));
    _squad = _scroller->put(theme.createListOf<VPlayerGeneralItem>());

    _schedule = createButton("match.schedule.title");
    _league = createButton("league.title");
    _records = theme.createButtonIconOnly("stadium_small_medal");
    _records->setName("records");
    addButton(_records);
    _guild = createButton("guild.title");
    _invite = createButton("guild.action.invite");
    _stadium = createButton("team.stadium");
    _match = createButton("match.type.2");
    _startChallenge = theme.createButtonMain(G::lang().t("match.matchmaker.action.challenge"));
    _startChallenge->setW(Theme::buttonSmallW);
    addButton(_startChallenge);
}

Ref<Button> VTeam::createButton(const std::string& text)
{
    const auto button = G::theme().createButton(G::lang().t(text));
    button->setW(Theme::buttonSmallW);
    addButton(button);
    return button;
}

void VTeam::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.myTeam.applyTo(_myTeam);
    data.challenge.applyTo(_challenge);
    data.selectPlayerFn.applyTo(_squad->select);
    data.scheduleFn.applyTo(_schedule->click);
    data.leagueFn.applyTo(_league->click);
    data.recordsFn.applyTo(_records->click);
    data.guildFn.applyTo(_guild->click);
    data.inviteFn.applyTo(_invite->click);
    data.stadiumFn.applyTo(_stadium->click);
    data.matchFn.applyTo(_match->click);
    data.challengeFn.applyTo(_startChallenge->click);

    // Listens after `_team` has been applied, so that the signal belongs to the team now shown.
    _onTeam = _team->signalUpdated.listen(shown(), [this] { update(); });
    _comparison->setup({ .team1 = _team, .team2 = _myTeam });
    show();
    // Scrolls after show(), when the height of the new content is known.
    _scroller->scrollTo(0, 0);
}

void VTeam::cleanup()
{
    VPage::cleanup();
    _comparison->cleanup();
    _gears->cleanup();
    _squad->show({});
    buttons->setVisible(false);
}

void VTeam::update() { show(); }

bool VTeam::canInvite() const
{
    // The manager needs a guild and a title other than 0 in it. A club without a guild passes the
    // last test, as null differs from his guild.
    return _myTeam && _myTeam->guild && _myTeam->guildTitle && _team->guild != _myTeam->guild;
}

void VTeam::showInvitation()
{
    // Also protects the lines below, which read `_myTeam` and its guild without a check.
    if (!canInvite())
        return;
    const bool isInvited = std::ranges::count(_myTeam->guild->invited, _team->teamId);
    // A club in another guild still gets the button, but disabled. One already invited gets it
    // disabled with the other label.
    _invite->setEnabled(!isInvited && !_team->guild);
    _invite->setTextLabel(G::lang().t(isInvited ? "guild.action.invite.done" : "guild.action.invite"));
}

void VTeam::show()
{
    showName(0, *_team);
    if (_myTeam)
        showName(1, *_myTeam);
    _gears->setupGears(_team->gears);
    _squad->show(_team->players);
    buttons->setVisible(true);
    const std::pair<Ref<Button>, bool> actions[] { { _schedule, true }, { _league, true }, { _records, true },
        { _guild, bool(_team->guild) }, { _invite, canInvite() }, { _stadium, true }, { _match, !_challenge },
        { _startChallenge, _challenge } };
    // Both conditions count: a suitable action without a function stays hidden, and so does a
    // function that doesn't suit the club.
    for (const auto& [button, isPossible] : actions)
        button->setVisible(isPossible && button->click);
    showInvitation();
    stack();
}

void VTeam::showName(std::size_t side, const Team& team)
{
    _names[side]->setText(team.name());
    _names[side]->setColor(team.color());
    _flags[side]->setCountry(team.country);
}

// Places the flags and the names beside the shirts.
void VTeam::layOutHead()
{
    const double gap = G::theme().gap, flag = _flags[0]->w();
    // `room` is the width on either side of the shirts. With a head of 800, shirts of 200, a gap
    // of 10 and flags of 40, it is 290, of which 240 are left for a name. Flags without width
    // leave it the whole 290.
    const double room = half(_head->w() - _shirts->w()) - gap, nameRoom = flag ? room - flag - gap : room;
    _shirts->setX(half(_head->w() - _shirts->w()));
    // In that example the left flag covers 250 to 290 and the right one 510 to 550, each a gap
    // away from the shirts at 300 to 500.
    _flags[0]->setX(room - flag);
    _flags[1]->setX(_head->w() - room);
    for (auto* const picture : _flags)
        picture->setY(half(_head->h() - picture->h()));
    for (auto* const name : _names) {
        // Sizes are set before scaling, so they are divided by the scale: 200 becomes 240 on the
        // page.
        name->setWidth(nameRoom / NAME_SCALE);
        name->setHeight(_head->h() / NAME_SCALE);
        name->setScale(NAME_SCALE);
    }
    _names[1]->setX(_head->w() - nameRoom);
}

void VTeam::layOut(Room inner)
{
    fill(*_scroller, inner);
    stack();
}

void VTeam::stack()
{
    const double gap = G::theme().gap;
    // The list is made as high as all its items together, so that the page scrolls rather than the
    // list.
    _squad->setH(double(_squad->count()) * Theme::listItemHeight);
    double top = 0;
    for (auto* part : each(_head, _comparison, _gears, _squadTitle, _squad)) {
        // The width comes first, since a part's height may depend on it.
        part->setLayoutWidth(innerW());
        part->setY(top);
        // An empty part takes no gap either, so a club without gear leaves no hole.
        top += part->layoutHeight() ? part->layoutHeight() + gap : 0;
    }
    // Comes after the loop, which gives the head the width that this reads.
    layOutHead();
    // The scroller is updated once its content has the new height, as that limits how far it can
    // scroll.
    _scroller->content().setH(top);
    _scroller->update();
}

}
