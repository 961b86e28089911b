/*
 * Runs the wars between guilds, from the search for an opponent to the payment of rewards. Both
 * guilds of a war share one stored record, and a second entry leads from each guild to its latest
 * war. No timer is involved: a war's phase follows from comparing its stored times with the
 * office's time, and due attacks are arranged when somebody reads or counts the war. A guild that
 * enters a new war first settles its former one. Settling counts the result once, then pays club
 * by club, and marks both steps in the record so that repeated calls do no harm.
 */
#include "server/guild/Wars.h"

#include "runtime/Numbers.h"
#include "server/club/Dice.h"
#include "server/guild/Guilds.h"
#include "server/office/Inbox.h"
#include "server/office/Office.h"
#include "server/office/Rivals.h"
#include "server/store/Store.h"

#include <algorithm>
#include <random>
#include <ranges>
#include <tuple>

namespace server {

using core::WRITTEN;

// Records of KIND are wars by war id. Records of MEMBER are war ids by guild id, so both guilds
// reach the same record.
constexpr auto KIND = "war", MEMBER = "warOf";
constexpr auto PREPARATION_LETTER = "guild.war.preparation", START_LETTER = "guild.war.start";
// A war declared at 12:00 searches until 12:02, prepares until 12:12 and ends at 12:12 on the next
// day.
constexpr double SEARCH = 2 * Time::MINUTE, PREPARATION = 10 * Time::MINUTE, DURATION = Time::DAY;
// Time between two wars of a guild that nobody leads.
constexpr double REST = Time::DAY;
constexpr double KICK_OFF = 10 * Time::SECOND; // time between a manager's attack and its kick-off
constexpr double LAST_ATTACK = Time::HOUR / 2; // no attack starts later than this before the end of a war
// Attacks of clubs that nobody plays appear this long before their kick-off.
constexpr double ANNOUNCED = 10 * Time::MINUTE;

const Fields& War::fields() const
{
    // The table holds pointers to members, not values, so one table serves all wars.
    static const Fields fields {
        { "warId", &War::warId, WRITTEN },
        { "guildId", &War::guildId, WRITTEN },
        { "opponentId", &War::opponentId, WRITTEN },
        { "preparationTime", &War::preparationTime, WRITTEN },
        { "startTime", &War::startTime, WRITTEN },
        { "endTime", &War::endTime, WRITTEN },
        { "teams", &War::teams, WRITTEN },
        { "opponentTeams", &War::opponentTeams, WRITTEN },
        { "matches", &War::matches, WRITTEN },
        { "attacks", &War::attacks, WRITTEN },
        { "counted", &War::counted, WRITTEN },
        { "lead", &War::lead, WRITTEN },
        { "rewarded", &War::rewarded, WRITTEN },
        { "paid", &War::paid, WRITTEN },
        { "names", &War::names, WRITTEN },
    };
    return fields;
}

static bool has(const std::vector<int>& teams, int teamId) { return std::ranges::count(teams, teamId) > 0; }

// Takes every guild but the one that declared the war for the opponent, so the caller has to check
// that its clubs take part. The result is a reference: swap() changes the war through it, and
// attack() compares its address.
std::vector<int>& War::sideOf(const Guild& guild) { return guild.guildId == guildId ? teams : opponentTeams; }

void Wars::save(const War& war) { _office.store().save(KIND, war.warId, war); }

Ref<War> Wars::last(int guildId)
{
    // The entry stays when the war ends. That is how payments, rests and the last result still
    // find a finished war.
    const Value id = _office.store().load(MEMBER, guildId);
    return _office.store().read<War>(KIND, id.toText());
}

Ref<War> Wars::of(int guildId)
{
    const auto war = last(guildId);
    // A war is over at the very moment of its end time.
    if (!war || war->endTime <= _office.now)
        return nullptr;
    // Brings the attacks up to date before the caller sees the war. This may change and save it.
    arrangeAttacks(*war);
    return war;
}

// Returns the clubs that fight for a guild: those of active managers first, and those of absent ones last, since they
// attack nobody. Among the others, those with the most fans fight.
static std::vector<int> fighters(const Office& office, const Guild& guild)
{
    // Tuples compare from left to right, and the largest comes first. An active manager gives
    // (true, false, fans), a club without a seen time (false, true, fans), and an absent manager
    // (false, false, fans). Fans thus decide only within a group, and the team id decides between
    // equals.
    std::vector<std::pair<std::tuple<bool, bool, double>, int>> members;
    for (const auto& member : guild.members)
        members.push_back({ { member->isActive(office.now), !member->seenTime,
                                office.describeBriefly(member->teamId)["spectators"].number(0) },
            member->teamId });
    std::ranges::sort(members, std::greater());
    std::vector<int> teams;
    // Guilds are tested with isLargeEnough() before they get here, so both sides of a war start
    // with the same number of clubs.
    for (const auto& [strength, teamId] : members | std::views::take(int(office.rules.data("guildWarMinTeams"))))
        teams.push_back(teamId);
    return teams;
}

static bool isLargeEnough(const Office& office, const Guild& guild)
{
    return guild.members.size() >= std::size_t(office.rules.data("guildWarMinTeams"));
}

// Returns how many times as many fans the larger of two guilds has.
static double disparity(int fans, int others)
{
    // Counting at least one fan avoids a division by zero. The order of the guilds doesn't matter:
    // 200 against 50 gives 4, and 50 against 200 gives 0.25 and then 4, too.
    const double ratio = double(std::max(fans, 1)) / std::max(others, 1);
    return std::max(ratio, 1 / ratio);
}

// Returns a guild with a similar number of fans that isn't at war. One that has fought lately seems less similar, and
// the last opponent far less. Chance decides, too, so a guild fights against several others by turns, even if all fight
// all the time.
Ref<Guild> Wars::findOpponent(const Guild& guild)
{
    // A long rest is 8 days. Among guilds with equally many fans, a rested one gets 1 to 1.5, a
    // tired one 1.5 to 2.25, and the last opponent 3 to 4.5. The lowest number wins.
    constexpr double LONG_REST = 4 * (DURATION + REST), TIRED = 1.5, AGAIN = 3, CHANCE = 1.5;
    const Guilds guilds(_office);
    const int own = guilds.fans(guild);
    // Has to be read before enlist() replaces the guild's entry by the new war.
    const auto former = last(guild.guildId);
    Dice dice(_office.count("opponents"));
    Ref<Guild> best;
    double least = INFINITY;
    for (const auto& other : guilds.all()) {
        // Guilds that somebody leads are left out here. They get into a war through declare()
        // alone.
        if (other->guildId == guild.guildId || other->isFounded() || !isLargeEnough(_office, *other))
            continue;
        const auto war = last(other->guildId);
        // Negative while the other guild is still at war, which rules it out below. A guild
        // without a war counts as well rested.
        const double rested = war ? _office.now - war->endTime : LONG_REST;
        const bool isFormer = former && (former->guildId == other->guildId || former->opponentId == other->guildId);
        const double strain = isFormer ? AGAIN : rested < LONG_REST ? TIRED : 1;
        const double difference = disparity(own, guilds.fans(*other)) * strain * dice.between(1, CHANCE);
        if (rested < 0 || difference >= least)
            continue;
        best = other;
        least = difference;
    }
    return best;
}

Ref<War> Wars::joinSearch(const Guild& guild)
{
    // A guild with 100 fans can join one with 500, but not one with 501.
    constexpr double MOST = 5; // beyond it, one side would win every attack
    const Guilds guilds(_office);
    const int own = guilds.fans(guild);
    const auto isPlayed = [this](int teamId) { return _office.isPlayed(teamId); };
    for (const auto& other : guilds.all()) {
        const auto war = last(other->guildId);
        // A war is considered from the side of its declarer only, and only during its search. Once
        // a played club is among the opponents, they keep their place. The joining guild can't
        // meet itself, as declare() has made sure that its own last war is over.
        if (!war || war->guildId != other->guildId || war->preparationTime <= _office.now
            || std::ranges::any_of(war->opponentTeams, isPlayed) || disparity(own, guilds.fans(*other)) > MOST)
            continue;
        // The guild that gives up its place is no longer in this war, so its entry has to go, or
        // last() would still lead it here. This has to happen before opponentId is overwritten.
        _office.store().remove(MEMBER, war->opponentId);
        war->opponentId = guild.guildId;
        war->opponentTeams = fighters(_office, guild);
        war->names.set(std::to_string(guild.guildId), guild.name);
        save(*war);
        enlist(*war, guild.guildId, war->opponentTeams);
        return war;
    }
    return nullptr;
}

void Wars::enlist(const War& war, int guildId, const std::vector<int>& teams)
{
    // Comes before the entry is replaced, since the guild finds its former war through that entry
    // alone.
    if (const auto former = last(guildId))
        payOut(*former);
    _office.store().save(MEMBER, guildId, war.warId);
    for (const int teamId : teams)
        announce(war, teamId);
}

void Wars::announce(const War& war, int teamId)
{
    if (!_office.isPlayed(teamId))
        return;
    // The letter belongs to the beginning of the preparation, or to the present if that has
    // passed. For a war that is still searching, it is dated ahead and names the full ten minutes.
    const double time = std::max(war.preparationTime, _office.now);
    Inbox inbox(_office.store(), teamId);
    // A war that begins at once, as advance() starts them after the first, has no preparation to
    // tell about.
    if (war.startTime > time)
        inbox.send(PREPARATION_LETTER, { { "time", war.startTime - time } }, time);
    // Dated at the start of the fight, which may lie ahead. That is why swap() has to withdraw it
    // from a club that is replaced.
    inbox.send(START_LETTER, Value::record(), war.startTime);
}

Ref<War> Wars::start(const Guild& guild, double preparationTime)
{
    // The size is tested first, so a guild that is too small doesn't search at all.
    const auto opponent = isLargeEnough(_office, guild) ? findOpponent(guild) : nullptr;
    if (!opponent)
        return nullptr;
    const auto war = make<War>();
    war->warId = _office.count("wars");
    war->guildId = guild.guildId;
    war->opponentId = opponent->guildId;
    war->preparationTime = preparationTime;
    war->startTime = preparationTime + PREPARATION;
    war->endTime = war->startTime + DURATION;
    war->teams = fighters(_office, guild);
    war->opponentTeams = fighters(_office, *opponent);
    war->names.set(std::to_string(guild.guildId), guild.name);
    war->names.set(std::to_string(opponent->guildId), opponent->name);
    // The record is stored before enlist() makes the guilds' entries point to it; enlist() itself
    // doesn't save the war.
    save(*war);
    enlist(*war, war->guildId, war->teams);
    enlist(*war, war->opponentId, war->opponentTeams);
    return war;
}

Ref<War> Wars::declare(const Guild& guild)
{
    if (of(guild.guildId))
        throw Refusal("guild.war.running");
    if (!isLargeEnough(_office, guild))
        throw Refusal("guild.war.tooSmall", { { "clubs", _office.rules.data("guildWarMinTeams") } });
    // Joining comes first, so that two managers who search at the same time meet. Otherwise the
    // new war gets an opponent that nobody leads, which another guild can replace during the two
    // minutes of the search.
    auto war = joinSearch(guild);
    if (!war)
        war = start(guild, _office.now + SEARCH);
    if (!war)
        throw Refusal("guild.war.lackTeams");
    return war;
}

// The attacker is the home club. A draw doesn't count as a win for him.
static bool isWon(const Fixture& attack) { return attack.played && attack.domScore > attack.extScore; }

std::vector<int> Wars::targets(const War& war, std::vector<int> teams)
{
    // A club that has withstood its attacks stays in the list and can be attacked again.
    for (const auto& attack : Fixtures(_office).current(war.matches))
        if (!attack->played || isWon(*attack))
            std::erase(teams, attack->ext);
    return teams;
}

// Each club that nobody plays attacks once. The attacks are spread over the war.
void Wars::arrangeAttacks(War& war)
{
    std::vector<int> order;
    for (const auto* side : { &war.teams, &war.opponentTeams })
        std::ranges::copy_if(*side, std::back_inserter(order), [&](int teamId) { return !_office.isPlayed(teamId); });
    // war.attacks is an index into this order, so later calls have to get the same one. Using the
    // war's id as the seed ensures that for the same clubs.
    std::ranges::shuffle(order, std::minstd_rand(unsigned(war.warId)));
    // Four clubs divide the 23.5 hours before the last attack into five parts of 4.7 hours, and
    // attack 4.7, 9.4, 14.1 and 18.8 hours after the start. The additional part also avoids a
    // division by zero when there are no such clubs.
    const double pause = (war.endTime - LAST_ATTACK - war.startTime) / double(order.size() + 1);
    const int before = war.attacks;
    for (; war.attacks < int(order.size()); ++war.attacks) {
        const double time = war.startTime + (war.attacks + 1) * pause;
        // The times rise with the index, so the later clubs aren't due either. The next call goes
        // on from here.
        if (time > _office.now + ANNOUNCED)
            break;
        const int attacker = order[std::size_t(war.attacks)];
        // Asked anew for each attacker, since the attack arranged in the previous round takes its
        // target off the list.
        const auto open = targets(war, has(war.teams, attacker) ? war.opponentTeams : war.teams);
        // The club has had its turn even without a target, as the loop still counts it.
        if (open.empty())
            continue;
        // The seed differs from turn to turn: turn 3 of war 7 gives 703.
        const int target = open[std::size_t(Dice(war.warId * 100 + war.attacks).number(open.size()))];
        war.matches.push_back(Fixtures(_office).arrange(Fixture::War, 0, time, attacker, target)->matchId);
    }
    // Compares turns, not matches, so a turn without a target is stored as well.
    if (war.attacks != before)
        save(war);
}

Ref<Fixture> Wars::attack(War& war, int teamId)
{
    const int own = _office.club->teamId;
    const auto& side = war.sideOf(*Guilds(_office).own());
    // Compares addresses, not contents, to tell which list sideOf() has returned.
    const auto& others = &side == &war.teams ? war.opponentTeams : war.teams;
    if (!has(side, own) || !has(others, teamId))
        throw Refusal("guild.war.notFighting");
    if (war.startTime > _office.now || war.endTime - LAST_ATTACK < _office.now)
        throw Refusal("guild.war.closed");
    const auto attacks = Fixtures(_office).current(war.matches);
    const auto most = std::ptrdiff_t(_office.rules.data("guildWarMaxMatches"));
    // Counts attacks that are still to be played, too, so a club can't exceed its number by
    // attacking quickly.
    if (std::ranges::count(attacks, own, &Fixture::dom) >= most)
        throw Refusal("guild.war.noAttackLeft");
    // One open or won attack closes a target. After a lost or drawn attack, it can be attacked
    // again.
    if (const auto on = std::ranges::find_if(
            attacks, [&](const auto& each) { return each->ext == teamId && (!each->played || isWon(*each)); });
        on != attacks.end())
        throw Refusal((*on)->played ? "guild.war.defeated" : "guild.war.attacked");
    const auto match = Fixtures(_office).arrange(Fixture::War, 0, _office.now + KICK_OFF, own, teamId);
    war.matches.push_back(match->matchId);
    save(war);
    return match;
}

void Wars::swap(War& war, int teamId, int substitute)
{
    if (war.startTime <= _office.now)
        throw Refusal("guild.war.closed");
    const auto guild = Guilds(_office).own();
    auto& side = war.sideOf(*guild);
    const auto place = std::ranges::find(side, teamId);
    // The substitute must be a member who fights on neither side. The replaced club needs only to
    // be in the war, so one that has left the guild can be replaced, too.
    if (place == side.end() || !guild->memberOf(substitute) || has(war.teams, substitute)
        || has(war.opponentTeams, substitute))
        throw Refusal("guild.notMember");
    *place = substitute;
    save(war);
    // The replaced club is told again if it gets back into the war.
    for (const auto* letter : { PREPARATION_LETTER, START_LETTER })
        Inbox(_office.store(), teamId).withdraw(letter, war.preparationTime);
    announce(war, substitute);
}

Value Wars::describe(const Guild& guild, const Ref<War>& war)
{
    const Guilds guilds(_office);
    Fixtures fixtures(_office);
    Value json { { "guild", guilds.describe(guild, false) }, { "state", nullptr } };
    if (!war) {
        const int own = _office.club->teamId;
        // The last result is left out if the club was rewarded but the amount isn't stored, since
        // the description would give 0 points.
        const auto former = last(guild.guildId);
        // Older servers didn't store the payments.
        const bool isKnown
            = former && former->counted && has(former->rewarded, own) == former->paid.has(std::to_string(own));
        if (isKnown && guild.memberOf(own))
            json.set("last", describeResult(*former, guild.guildId, own));
        return json;
    }
    // The opponent isn't shown yet, because another guild may still take its place.
    if (war->preparationTime > _office.now) {
        json.set("state", "wait");
        json.set("endTime", war->preparationTime);
        return json;
    }
    // The record is written from the declarer's side, so both lists are exchanged for the other
    // guild.
    const bool isFirst = guild.guildId == war->guildId, isOn = war->startTime <= _office.now;
    const auto describeSide = [&](const std::vector<int>& teams) {
        return listOf(teams, [&](int teamId) { return Rivals(_office).describe(teamId); });
    };
    json.set("state", isOn ? "war" : "preparation");
    // This is the end of the current phase, not necessarily that of the war.
    json.set("endTime", isOn ? war->endTime : war->startTime);
    json.set("opponentGuild", describeOpponent(*war, guild.guildId));
    json.set("teams", describeSide(isFirst ? war->teams : war->opponentTeams));
    json.set("opponentTeams", describeSide(isFirst ? war->opponentTeams : war->teams));
    json.set("matches", fixtures.describe(fixtures.current(war->matches))["matches"]);
    return json;
}

// Adds the result to the tallies of both guilds, once all attacks have been played.
void Wars::countResult(War& war)
{
    // Makes up for turns that came due while nobody looked at the war; without them the result
    // would lack attacks.
    arrangeAttacks(war);
    int lead = 0;
    for (const auto& attack : Fixtures(_office).current(war.matches)) {
        // Nothing has been written to the guilds yet, so a later call can count from the
        // beginning.
        if (!attack->played)
            return;
        if (isWon(*attack))
            lead += has(war.teams, attack->dom) ? 1 : -1;
    }
    Guilds guilds(_office);
    // With five won attacks against three, the declarer gets 2 and the opponent -2. A guild that
    // is no more is skipped, and the war still becomes counted.
    for (const auto& [guildId, points] : { std::pair(war.guildId, lead), std::pair(war.opponentId, -lead) })
        if (const auto guild = guilds.find(guildId)) {
            guild->countWar(points, war.endTime);
            guilds.save(*guild);
        }
    // Keeps later calls of payOut() from adding the result to the tallies again.
    war.counted = true;
    war.lead = lead;
    save(war);
}

// Rewards all clubs with managers, not only the one that calls.
void Wars::payOut(War& war)
{
    // The end of the war isn't tested here. Callers must pass a war that is over, as advance() and
    // enlist() do.
    if (!war.counted)
        countResult(war);
    if (!war.counted)
        return;
    const auto& rules = _office.rules;
    for (const auto* side : { &war.teams, &war.opponentTeams })
        for (const int teamId : *side) {
            const int guildId = side == &war.teams ? war.guildId : war.opponentId;
            // A club that has left its guild since gets nothing. It isn't marked as rewarded
            // either.
            if (!_office.isPlayed(teamId) || has(war.rewarded, teamId)
                || Guilds::idOf(_office.store(), teamId) != guildId)
                continue;
            const int lead = side == &war.teams ? war.lead : -war.lead;
            // A victory pays the full amount and a defeat nothing, but the loser is still marked
            // and gets his letter. With a draw rate of 0.5, a total of 40 would give 20 points.
            const double share = lead > 0 ? 1 : lead < 0 ? 0 : rules.data("guildWarDrawRate");
            const auto club = _office.clubOf(teamId);
            const int points = toInt(share * club->total(rules, "guild"));
            club->recruiterPoints += points;
            _office.save(*club);
            war.rewarded.push_back(teamId);
            war.paid.set(std::to_string(teamId), points);
            // Saved after each club, so the stored war names those that have their points. The
            // letter below reads the amount from `paid`, which therefore has to be set first.
            save(war);
            const Value told = describeResult(war, guildId, teamId);
            Inbox(_office.store(), teamId).send(told["type"].text(), told["data"], war.endTime);
        }
}

Value Wars::describeOpponent(const War& war, int guildId)
{
    const Guilds guilds(_office);
    const int opponentId = guildId == war.guildId ? war.opponentId : war.guildId;
    if (const auto opponent = guilds.find(opponentId))
        return guilds.describe(*opponent, false);
    // Older servers didn't store the names.
    return { { "guildId", opponentId }, { "name", war.names[std::to_string(opponentId)].text("?") } };
}

Value Wars::describeResult(const War& war, int guildId, int teamId)
{
    const bool isFirst = guildId == war.guildId;
    int score = 0, score2 = 0;
    // Counts from the view of `guildId`. For the opponent, isFirst is false, so a win of its own
    // club gives false == false and raises `score`.
    for (const auto& attack : Fixtures(_office).current(war.matches))
        if (isWon(*attack))
            ++(has(war.teams, attack->dom) == isFirst ? score : score2);
    const auto* const result = score > score2 ? "won" : score < score2 ? "lost" : "drawn";
    return { { "type", std::string("guild.war.") + result },
        { "data",
            Value::record({ { "name", describeOpponent(war, guildId)["name"] }, { "score", score },
                { "score2", score2 }, { "recruiterPoints", war.paid[std::to_string(teamId)].number(0) } }) } };
}

void Wars::advance()
{
    const int own = _office.club->teamId, guildId = Guilds::idOf(_office.store(), own);
    const auto war = last(guildId);
    // A guild id of 0 means that the manager's club is in no guild.
    if (!guildId || (war && war->endTime > _office.now))
        return;
    // Runs before the rest is tested, so rewards don't wait for the next war. Repeated calls pay
    // nobody twice.
    if (war)
        payOut(*war);
    // After a war that ended on Monday at noon, the next one starts on Tuesday at noon at the
    // earliest.
    if (war && war->endTime + REST > _office.now)
        return;
    // Only the first war leaves time to prepare. A manager who looks in briefly once a day would miss all others.
    if (const auto guild = Guilds(_office).find(guildId); !guild->isFounded())
        start(*guild, war ? _office.now - PREPARATION : _office.now);
}

}
