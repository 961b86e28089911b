/*
 * Runs the war page, which is redrawn as a whole on every change. setup() merges the given fields
 * into the page's state, hides the changeable parts and turns on what the state of the war calls
 * for: the fight with its tabs, or the details under a picture. A tap on a tab, a signal from the
 * war and update() all end in setup(), so new parts belong into hideAll() and into one of the show
 * methods. layOut() then places the parts by what is visible. init() has to come first, since
 * setup() writes straight into the lists and buttons.
 */
#include "game/war/VWar.h"

#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/match/VMatchItem.h"
#include "game/team/Team.h"
#include "game/view/placeInside.h"
#include "game/war/VWarScore.h"
#include "game/war/VWarTeamItem.h"
#include "ui/Button.h"

namespace game {

constexpr double DETAILS_WIDTH = 560, REWARDS_WIDTH = 414, PANEL_WIDTH = 620;

void VWar::init()
{
    VPage::init();
    auto& theme = G::theme();
    addStadium();
    title->setText(G::lang().t("war.title"));

    _own = addSide([this] { return war ? war->guild : nullptr; });
    _opponent = addSide([this] { return war ? war->opponentGuild : nullptr; });
    _score = add<VWarScore>();
    _time = put(theme.createTextWhiteSmall());
    _timer = make<Timer>(_time);
    // Puts the state before the time only if there is a war. It reads the war at each call, so it
    // follows a replaced one.
    _timer->formatter = [this](Millis left) {
        const bool has = war && war->state != War::STATE_NONE;
        return (has ? G::lang().t("war.state." + war->state) + " - " : "") + TimeUtils::time(left);
    };
    initDetails();

    _none = put(theme.createTextWhite());
    _none->setText(G::lang().t("match.schedule.none"));
    _teams = put(theme.createTableOf<VWarTeamItem>());
    _matches = put(theme.createListOf<VMatchItem>());
    initBar();
    cleanup();
}

VWar::Side VWar::addSide(Fn<Ref<Guild>()> guildOf)
{
    Side side { put(G::theme().createButton("?")) };
    side.button->setW(Theme::buttonLargeW);
    // The guild is looked up at the tap, not when the button is built, because setup() may have
    // replaced the war since. Without a guild the tap does nothing.
    side.button->click = [this, guildOf] {
        if (const auto guild = guildOf())
            _selectGuildFn(guild);
    };
    side.flag = &side.button->add<VFlag>();
    side.flag->setPosition(G::theme().gap, half(side.button->h() - side.flag->h()));
    return side;
}

void VWar::initDetails()
{
    auto& theme = G::theme();
    const auto& lang = G::lang();
    _panel = put(theme.createScaleGridImage(theme.flatTexture));
    _picture = add<Image>(theme.texture("menu_guild_war", "misc"));
    const auto addText = [&](const std::string& words) {
        const auto text = put(theme.createTextWhite());
        text->setWidth(DETAILS_WIDTH);
        text->setAutoSizeV(true);
        text->setText(words);
        return text;
    };
    _last = addText("");
    _description = addText(
        lang.t("war.description", { { "nbTeams", C::WAR_MIN_TEAMS() }, { "nbMatches", C::WAR_MAX_MATCHES() } }));
    _rewardsList = put(theme.createTableOf<VMatchmakerRewardItem>());
    _rewardsList->resize(REWARDS_WIDTH, 2 * Theme::listItemHeight);
    _rewardsHelp = addText(lang.t("tutorial.upgradeGuild"));
}

void VWar::initBar()
{
    static constexpr std::pair<int, const char*> TABS[] { { OwnTeams, "guild" }, { OpponentTeams, "opponentGuild" },
        { Matches, "matches" }, { Rewards, "rewards" } };
    auto& theme = G::theme();
    const auto& lang = G::lang();
    for (const auto& [tab, name] : TABS) {
        const auto button = theme.createButton(lang.t(std::string("war.tab.") + name));
        button->setW(Theme::buttonSmallW);
        // The lists are emptied before setup() fills the one for the new tab. The loop variable is
        // copied, as it is gone when the tap comes.
        button->click = [this, chosen = tab] {
            emptyLists();
            setup({ .tab = chosen });
        };
        addButton(button);
        _tabs[tab] = button;
    }
    _join = theme.createButtonMain(lang.t("war.action.join"));
    _join->setW(Theme::buttonLargeW);
    addButton(_join);
    _note = buttons->put(theme.createTextWhite());
    _note->setAutoSizeH(true);
    _ranking = theme.createButton(lang.t("guild.ranking.title"), theme.texture("icon_black_ranking"));
    _ranking->setW(Theme::buttonMediumW);
    addButton(_ranking);
}

// Titles are compared by rank, so those above ADMIN count as well. The war must be that of the
// manager's own guild.
bool VWar::canSwap() const { return war && war->own() && _team && _team->guildTitle >= GuildTeam::ADMIN; }

bool VWar::canPlay() const
{
    // getWarTeam() searches both sides and returns null for a null club. Hence the check with
    // isOurs(): a club on the opponent's side is found, too, but mustn't attack from this page.
    const auto own = war ? war->getWarTeam(_team) : nullptr;
    return own && war->isOurs(own) && own->canAttack();
}

void VWar::setup(const Data& data)
{
    // Remembered before the new data is applied, to notice below whether the war has been
    // replaced.
    const auto former = war;
    data.war.applyTo(war);
    data.tab.applyTo(_tab);
    data.team.applyTo(_team);
    data.rewards.applyTo(_rewards);
    data.selectGuildFn.applyTo(_selectGuildFn);
    data.selectTeamFn.applyTo(_teams->select);
    data.selectMatchFn.applyTo(_matches->select);
    data.swapFn.applyTo(swapFn);
    data.challengeFn.applyTo(challengeFn);
    data.searchFn.applyTo(_join->click);
    data.rankingFn.applyTo(_ranking->click);
    // Compares the objects, not their contents. A reload into the same War therefore keeps the
    // chosen tab, while another object picks one anew: the opponents to attack if the own war
    // runs, otherwise the own clubs.
    if (war != former)
        _tab = war && war->own() && war->state == War::STATE_RUNNING ? OpponentTeams : OwnTeams;
    _onWar = war ? war->signalUpdated.listen(life(), [this] { update(); }) : Handle();

    // Everything is hidden first, so that the branches below only have to turn parts on.
    hideAll();
    const auto state = war ? war->state : War::STATE_NONE;
    // A null war counts as STATE_NONE and never gets into this branch, so showFight() can use the
    // war without a check.
    if (state == War::STATE_PREPARATION || state == War::STATE_RUNNING) {
        showFight();
    } else {
        showDetails();
        _picture->setVisible(true);
        if (state == War::STATE_WAIT)
            _note->setText(G::lang().t("war.state.wait.description"));
        else
            showHowToJoin();
    }
}

// Leaves the ranking button alone, which is offered in every state. The note is emptied instead of
// hidden, so setting its text is enough to show it again.
void VWar::hideAll()
{
    showFog(false);
    for (auto* part : each(_panel, _picture, _own.button, _opponent.button, _score, _time, _last, _description,
             _rewardsList, _rewardsHelp, _none, _teams, _matches, _join))
        part->setVisible(false);
    for (const auto& [tab, button] : _tabs)
        button->setVisible(false);
    _note->setText("");
}

void VWar::showDetails(bool fights)
{
    showFog(true);
    _panel->setVisible(true);
    _description->setVisible(true);
    const auto last = war ? war->last : nullptr;
    _last->setVisible(bool(last));
    _last->setText(last ? last->text() : "");
    // The emptiness check must come before front(). A zero as the first figure of the first reward
    // hides the list and its help, just as if there were no rewards.
    const bool rewarded = fights && !_rewards.empty() && _rewards.front().rewards.front() != 0;
    _rewardsList->setVisible(rewarded);
    _rewardsHelp->setVisible(rewarded);
    _rewardsList->show(_rewards);
}

// An unknown guild, such as an opponent not yet found, gets a "?" and no flag.
void VWar::show(const Side& side, const Ref<Guild>& guild)
{
    side.button->setVisible(true);
    side.button->setTextLabel(guild ? guild->name : "?");
    side.flag->setVisible(bool(guild));
    side.flag->setCountry(guild ? guild->country : "");
}

void VWar::showFight()
{
    show(_own, war->guild);
    show(_opponent, war->opponentGuild);
    _score->setVisible(true);
    _score->setWar(war);
    _time->setVisible(true);
    // Once the end has passed, the remaining time is negative: 5 seconds later it is -5000, which
    // is raised to 0 for the timer.
    _timer->setTime(Millis(std::max(war->relativeEndTime(), 0.0)));
    for (const auto& [tab, button] : _tabs) {
        button->setVisible(true);
        // Disables the button of the open tab. With Defenses chosen, all of them stay enabled, as
        // no button stands for it.
        button->setEnabled(tab != _tab);
    }
    // A club that isn't in the war gives null here, for which isOurs() returns false, so its
    // manager sees the explanation without rewards.
    if (_tab == Rewards)
        showDetails(war->isOurs(war->getWarTeam(_team)));
    else if (_tab == Matches)
        showMatches(war->matches);
    else if (_tab == Defenses)
        showMatches(war->defenses);
    else
        showTeams(_tab == OwnTeams ? war->teams : war->opponentTeams);
}

void VWar::showTeams(const std::vector<Ref<WarTeam>>& teams)
{
    _teams->setVisible(true);
    _teams->refill(teams);
}

void VWar::showMatches(const std::vector<Ref<Match>>& matches)
{
    _matches->setVisible(true);
    // Passes the index of the last match along, 2 for three matches. The size is cast before the
    // subtraction, so that an empty list gives -1 and not a huge unsigned number.
    _matches->refill(matches, int(matches.size()) - 1);
    _none->setVisible(matches.empty());
}

// The checks go from general to personal. Switched-off wars beat everything, then an admin gets
// the button, and the others read whether they lack the title or a guild.
void VWar::showHowToJoin()
{
    const auto& lang = G::lang();
    const bool canJoin = _team && _team->guildTitle >= GuildTeam::ADMIN;
    if (!C::WAR_ENABLED())
        _note->setText(lang.t("error.comingSoon"));
    else if (canJoin)
        _join->setVisible(true);
    else
        _note->setText(lang.t(_team && _team->guild ? "war.notAdmin" : "error.guild.noGuild"));
}

void VWar::cleanup()
{
    VPage::cleanup();
    // The war outlives the closing of the page, so its signal would go on redrawing the page if
    // this didn't end.
    _onWar.end();
    hideAll();
    showDetails();
    _picture->setVisible(true);
    title->setText(G::lang().t("war.title"));
    emptyLists();
}

void VWar::emptyLists()
{
    _teams->show({});
    _matches->show({});
}

void VWar::layOut(Room inner)
{
    const double gap = G::theme().gap;
    // Without a running war, the details fill the whole area.
    const Room all = inner;
    // Each take cuts its part off the room, so the order matters: the guilds take the sides, then
    // the score takes the top between them, and the time gets what is left below it.
    Room head = inner.takeTop(_own.button->h(), gap);
    ui::place(*_own.button, head.takeLeft(_own.button->w()));
    ui::place(*_opponent.button, head.takeRight(_opponent.button->w()));
    ui::place(*_score, head.takeTop(_score->h()), HorizontalAlign::Center);
    spread(*_time, head.takeTop(_time->height()));
    // The lists, the text and the details share one area, since only the parts of one tab are
    // visible at a time.
    fill(*_teams, inner);
    fill(*_matches, inner);
    spread(*_none, inner);
    layOutDetails(_picture->visible() ? all : inner);
}

// Places the details below the picture, or without a picture on a panel of their own height.
void VWar::layOutDetails(Room room)
{
    const double gap = G::theme().gap;
    const std::initializer_list<Ref<DisplayObject>> lines { _last, _description, _rewardsList, _rewardsHelp };
    // Starts one gap below zero, because the loop adds a gap for each visible line, though there
    // is none after the last. With a gap of 10, lines of 100 and 50 give -10 + 110 + 60 = 160.
    double height = -gap;
    for (const auto& line : lines)
        height += line->visible() ? line->layoutHeight() + gap : 0;
    if (!_picture->visible()) {
        // The four gaps are those taken below: one at the top, two at the bottom and one above the
        // lines. Lines of 160 with a gap of 10 need a panel of 200.
        const double panel = height + 4 * gap;
        // Centres the panel vertically. In a room of 400, a panel of 200 loses 100 at the top, and
        // the remaining 300 are then cut to 200.
        room.takeTop(half(room.height - panel));
        room.height = panel;
    }
    fill(*_panel, { room.x + half(room.width - PANEL_WIDTH), room.y, PANEL_WIDTH, room.height });
    room.takeTop(gap);
    room.takeBottom(2 * gap);
    // The lines take their height from the bottom, and the picture gets the rest above them.
    Room below = room.takeBottom(height, gap);
    placeInside(*_picture, room, GROWN);
    for (const auto& line : lines)
        if (line->visible())
            ui::place(*line, below.takeTop(line->layoutHeight(), gap), HorizontalAlign::Center);
}

}
