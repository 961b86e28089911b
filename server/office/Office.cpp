/*
 * Serves one request of a manager, with his club, his gems and the time it is answered for. run()
 * brings the club up to date, lets a callback answer, and then stores club, ranking and gems.
 * Other clubs are loaded on demand and kept for the request, but whoever changes one must save it
 * himself. Clubs that nobody plays are computed from their id and a stored level, while national
 * teams are created and stored at first use. Payments go through one check against the price that
 * the manager has agreed to.
 */
#include "server/office/Office.h"

#include "core/ServerTimes.h"
#include "runtime/Numbers.h"
#include "server/club/Dice.h"
#include "server/club/Names.h"
#include "server/club/NewClub.h"
#include "server/field/Duties.h"
#include "server/host/Host.h"
#include "server/office/Inbox.h"
#include "server/office/Rivals.h"
#include "server/office/Specials.h"

#include <algorithm>

namespace server {

constexpr auto PROMOTED = "promoted", FORMER = "formerLevels";
// Eleven players for the attack, and eleven for the defence.
constexpr std::size_t LEAST_PLAYERS = 22;
constexpr auto CLUB = "club", BRIEF = "clubBrief";
// briefOf() takes a stored brief as complete when it has "country". A field added here needs a
// check there too, or old briefs will lack it.
constexpr std::initializer_list<std::string_view> BRIEFLY { "name", "level", "spectators", "country" };

int whole(const Value& field) { return toInt(field.toNumber()); }

// Also saves the fields that lists show apart, so that lists needn't read whole clubs.
static void saveClub(Store& store, const Club& club)
{
    // Both records are written together, so a club saved in another way would leave its brief
    // outdated.
    store.save(CLUB, club.teamId, club);
    if (club.teamId > OTHER_CLUBS)
        store.save(BRIEF, club.teamId, pick(club, BRIEFLY));
}

Office::Office(Session& session)
    : rules(session.host.rules())
    , now(session.now)
    , ranking(session.store)
    , _session(session)
    , _gems(toInt(session.store.load("member", session.memberId)["premium"].number()))
{
    // A member without a club leaves `club` null, while most methods here need one.
    if (const Value teamId = store().load("owner", session.memberId); teamId.isNumber())
        club = store().read<Club>(CLUB, whole(teamId));
}

// Makes an office for another time. It shares the club with `present`, but has its own count of
// gems, so gems paid here aren't taken there.
Office::Office(const Office& present, double time)
    : rules(present.rules)
    , now(time)
    , club(present.club)
    , ranking(present.store())
    , _session(present._session)
    , _gems(present._gems)
{
}

const std::string& Office::address() const { return _session.host.site(); }

const core::Lang& Office::texts() const
{
    return _session.host.texts(store().load("language", _session.memberId).text());
}

// The first number is 1. It is stored at once rather than in save(), as ids and dice seeds are
// made from it and mustn't repeat.
int Office::count(const std::string& what) const
{
    const int number = toInt(store().load("count", what).number(0)) + 1;
    store().save("count", what, number);
    return number;
}

Value Office::run(Session& session, const Value& fields, const std::function<Value(Office&)>& answer)
{
    Office office(session);
    office._agreed = fields[SHOWN_PRICE.name].number(office._agreed);
    office.advance();
    office.selectTeam(fields["selectedTeamId"]);
    const Value reply = answer(office);
    // Not reached when `answer` throws, so a refused request doesn't store its changes to the club
    // and the gems.
    office.save();
    // The reply gives times relative to now, so an end that is a minute ahead becomes 60000.
    return core::withTimesMoved(reply, -office.now);
}

void Office::save()
{
    saveClub(_session.store, *club);
    ranking.save(*club);
    // The member is loaded afresh so that nothing but the gems is overwritten.
    Value member = _session.store.load("member", _session.memberId);
    if (member["premium"] == Value(_gems))
        return;
    member.set("premium", _gems);
    _session.store.save("member", _session.memberId, member);
}

Ref<Club> Office::clubOf(const Value& teamId)
{
    const int id = whole(teamId);
    if (teamId.isUndefined() || id == club->teamId)
        return club;
    const auto found = recordOf(id);
    if (!found)
        throw Refusal("team.notFound");
    // The insertion succeeds just once per club, so a club is advanced a single time however often
    // it is asked for. recordOf() gives it without that step.
    if (_present.insert(id).second)
        advance(*found);
    return found;
}

Ref<Club> Office::recordOf(int teamId)
{
    if (teamId == club->teamId)
        return club;
    // Callers that ask twice get the same object, so they don't work on separate copies.
    auto& known = _clubs[teamId];
    return known ? known : known = load(teamId);
}

// Ids from 1 to OTHER_CLUBS are computed, and those above are read from the store. From NATIONS
// on, a team that isn't stored yet is created.
Ref<Club> Office::load(int teamId) const
{
    if (teamId > 0 && teamId <= OTHER_CLUBS)
        return createOther(teamId);
    const auto kept = store().read<Club>(CLUB, teamId);
    return kept || teamId < NATIONS ? kept : createNation(teamId);
}

// A club that nobody plays is computed from its id, and needn't be stored.
Ref<Club> Office::createOther(int teamId) const
{
    const int level = levelOf(teamId);
    const auto other = createClub(rules, teamId, level, now);
    passCareers(*other, rules, now);
    other->spectators = fansOf(teamId);
    // describeBriefly() states the same country and spectators without computing the club, so both
    // places must agree.
    other->country = "us";
    // An older club has a larger town. By teamId % 4, the town would tell which clubs are in decline.
    buildTown(*other, rules, level + 2 + teamId / 4 % 4, now);
    setQuality(*other, rules, Rivals::strength(rules, teamId, level));
    return other;
}

Ref<Club> Office::createNation(int teamId) const
{
    const Value nation = store().load(NATION, teamId);
    if (!nation.isRecord())
        return nullptr;
    const int level = whole(nation["level"]);
    const auto team = createClub(rules, teamId, level, now);
    setQuality(*team, rules, Rivals::strength(rules, teamId, level));
    team->name = team->country = nation["country"].text();
    team->buildings.clear();
    // Stored right away, so that the next load finds this team and doesn't create another.
    saveClub(store(), *team);
    return team;
}

void Office::save(const Club& other) const
{
    // The manager's own club is left to save() at the end of the request.
    if (&other == club.get())
        return;
    saveClub(store(), other);
    ranking.save(other);
}

Inbox Office::inbox() const { return { store(), club->teamId }; }

Value Office::describeClub() const
{
    Value json = club->describeToOwner();
    // Gems belong to the member, not to the club, so they are added here.
    json.set("premium", _gems);
    describeSpecial(*this, json);
    json.set("ranking", ranking.placeOf(club->teamId, club->spectators));
    json.set("inTournament", store().load("tournamentOf", club->teamId).isRecord());
    return json;
}

bool Office::isPlayed(int teamId) const
{
    // A national team counts as played while it has a leader.
    if (teamId >= NATIONS)
        return store().load(NATION, teamId)["leader"].isNumber();
    return teamId > OTHER_CLUBS;
}

bool Office::isGivenUp(const Club& played) const
{
    return store().load("member", played.memberId)["startedOver"].flag();
}

int Office::levelOf(int teamId) const
{
    if (teamId > OTHER_CLUBS)
        return whole(briefOf(teamId)["level"]);
    // A promotion overrides the level that follows from the id. The qualified name is needed,
    // since the member function hides the free one.
    return toInt(store().load(PROMOTED, teamId).number(server::levelOf(teamId)));
}

// The entries run from old to new, so the first that ends after `time` applies. With level 3 until
// 100, level 4 until 200 and level 5 now, time 50 gives 3, 150 gives 4 and 200 gives 5.
int Office::levelOf(int teamId, double time) const
{
    const Value former = store().load(FORMER, teamId);
    for (const Value& each : former.items())
        if (time < each["until"].number())
            return whole(each["level"]);
    return levelOf(teamId);
}

void Office::promote(int teamId, int level)
{
    // Past matches that nobody has looked at yet are still played on the level of their day.
    constexpr std::size_t KEPT = 5;
    Value former = store().load(FORMER, teamId);
    // levelOf() must be asked before the new level is stored below.
    former.push({ { "until", now }, { "level", levelOf(teamId) } });
    if (former.size() > KEPT)
        former = std::vector<Value>(former.items().end() - KEPT, former.items().end());
    store().save(FORMER, teamId, former);
    store().save(PROMOTED, teamId, level);
    // The computed club still has the old level, so it is dropped and computed again when next
    // needed.
    _clubs.erase(teamId);
}

Value Office::briefOf(int teamId) const
{
    // The club in memory may have changes that aren't stored yet.
    if (teamId == club->teamId)
        return pick(*club, BRIEFLY);
    // Older servers didn't store these fields apart.
    if (Value brief = store().load(BRIEF, teamId); brief.has("country"))
        return brief;
    if (const auto played = store().read<Club>(CLUB, teamId))
        saveClub(store(), *played);
    return store().load(BRIEF, teamId);
}

Value Office::describeBriefly(int teamId) const
{
    Value brief = isPlayed(teamId) ? briefOf(teamId)
                                   : Value { { "name", clubName(teamId) }, { "level", levelOf(teamId) },
                                         { "spectators", fansOf(teamId) }, { "country", "us" } };
    brief.set("teamId", teamId);
    return brief;
}

// The agreed price covers the sum of a request's payments. If 500 is agreed and 300 is paid, 200
// is left, and a further 250 is refused even when the purse holds enough.
void Office::pay(auto& purse, auto price, const char* lack, const char* name)
{
    // The manager may have raised the price himself, on another device.
    if (price > _agreed)
        throw Refusal("team.priceRisen");
    // Written as a negation so that NaN is refused too. A negative price would fill the purse.
    if (!(price >= 0) || purse < price)
        throw Refusal(lack, { { name, purse } });
    purse -= price;
    _agreed -= price;
}

void Office::payGems(int price) { pay(_gems, price, "lackPremium", "premium"); }
void Office::payMoney(double price) { pay(club->money, price, "lackMoney", "money"); }
void Office::payScoutPoints(int price) { pay(club->recruiterPoints, price, "lackRecruiterPoints", "recruiterPoints"); }

void Office::payHeals(int heals)
{
    pay(club->heals, heals, "lackHeals", "heals");
    // Counted after the payment, so a refusal doesn't add to the feat.
    club->countFeat("heals", heals);
}

// If the name belongs to a club that nobody can play any more, that club gets another name.
void Office::rename(const std::string& name)
{
    Names names(store(), Names::CLUBS);
    std::vector<Ref<Club>> givenUp;
    while (const int owner = names.ownerOf(name, club->teamId)) {
        const auto& other = givenUp.emplace_back(recordOf(owner));
        if (!other || !isGivenUp(*other))
            throw Refusal("team.nameTaken");
        // Without this, ownerOf() would find the same club in the next round.
        names.remove(name, owner);
        names.remove(other->name, owner);
    }
    names.remove(club->name, club->teamId);
    names.add(name, club->teamId);
    club->name = name;
    // The others are named after the new name has been registered, so that nameFreely() can't give
    // it to one of them.
    for (const auto& other : givenUp) {
        nameFreely(*other);
        save(*other);
    }
}

// Tries the name that belongs to the id, then the same with 2, 3 and so on. The caller must remove
// the old name before and save the club afterwards.
void Office::nameFreely(Club& other) const
{
    Names names(store(), Names::CLUBS);
    other.name = clubName(other.teamId);
    for (int number = 2; names.ownerOf(other.name); ++number)
        other.name = clubName(other.teamId) + " " + std::to_string(number);
    names.add(other.name, other.teamId);
}

Player& Office::player(const Value& id) const
{
    if (auto* const found = club->find(whole(id)))
        return *found;
    throw Refusal("player.notFound");
}

Player& Office::hire(const std::string& post, std::optional<int> age)
{
    Dice dice(count("hirings"));
    const auto player = createPlayer(rules, dice, post, club->level, now, age);
    // His whole worth is noted as unpaid, as he joins without a price.
    player->unpaid = player->worth(rules);
    return sign(player);
}

Player& Office::sign(const Ref<Player>& player)
{
    constexpr int FIRST_PLAYER = 1'400'000'000;
    // Replaces the id he came with. The first one is 1400000001, below those that Market gives
    // out.
    player->playerId = FIRST_PLAYER + count("players");
    club->sign(player);
    return *player;
}

void Office::checkRelease() const
{
    // Asked while the player is still in the squad, so with 23 one may go, and with 22 none.
    if (club->players.size() <= LEAST_PLAYERS)
        throw Refusal("player.minPlayers");
}

void Office::release(const Ref<Player>& player)
{
    checkRelease();
    auto& players = club->players;
    std::erase(players, player);
    // Closes the gap in the order. When position 5 leaves, 6 becomes 5 and 7 becomes 6. The
    // formations are filled after that, without him.
    for (const auto& other : players)
        other->position -= other->position > player->position;
    fillFormations(*club, rules, [this](const Player& other, std::string_view formation, std::string_view post) {
        return worthAt(rules, *club, other, formation, post);
    });
}

// No ids at all means the whole squad. Otherwise the order of the ids is kept, a repeated id
// counts once, and an unknown one throws.
std::vector<Ref<Player>> Office::players(const Value& ids) const
{
    if (ids.isUndefined())
        return club->players;
    std::vector<Ref<Player>> chosen;
    for (const auto& id : parts(ids))
        if (const Ref<Player> each = player(id); !std::ranges::count(chosen, each))
            chosen.push_back(each);
    return chosen;
}

}
