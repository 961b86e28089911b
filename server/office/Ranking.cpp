/*
 * Computes places by merging two groups of clubs: those that nobody plays, sorted once for the
 * whole process, and the played ones, whose fans are kept as one list in the store. That list is
 * loaded at first need and then kept in the object, and save() updates both copies.
 */
#include "server/office/Ranking.h"

#include "runtime/Numbers.h"
#include "server/club/Club.h"
#include "server/club/NewClub.h"
#include "server/store/Store.h"

#include <algorithm>

namespace server {

constexpr auto KIND = "fans", PLAYED = "played";
constexpr int NOBODY = -1;

namespace {

    struct Place {
        int fans;
        int teamId;

        // More fans come first, then the lower id.
        bool operator<(const Place& other) const
        {
            return fans != other.fans ? fans > other.fans : teamId < other.teamId;
        }
    };

}

static const std::vector<Place>& others()
{
    static const auto sorted = [] {
        std::vector<Place> places;
        for (int id = 1; id <= OTHER_CLUBS; ++id)
            places.push_back({ fansOf(id), id });
        std::ranges::sort(places, std::less());
        return places;
    }();
    return sorted;
}

// Place 1 is index 0. Place 0 or one beyond the last makes at() throw std::out_of_range.
int Ranking::clubAt(int place) { return others().at(std::size_t(place - 1)).teamId; }

const std::vector<int>& Ranking::played() const
{
    if (_played)
        return *_played;
    _played.emplace();
    Value known = _store.load(KIND, PLAYED);
    if (!known.isList()) {
        // Older servers didn't store these figures in one record.
        known = Value::list();
        const int clubs = toInt(_store.load("count", "clubs").number(0));
        // The position in the list stands for the id, so a club without a known figure still needs
        // its entry of -1.
        for (int id = OTHER_CLUBS + 1; id <= OTHER_CLUBS + clubs; ++id)
            known.push(_store.load("club", id)["spectators"].number(NOBODY));
        _store.save(KIND, PLAYED, known);
    }
    for (const Value& fans : known.items())
        _played->push_back(toInt(fans.number(NOBODY)));
    return *_played;
}

int Ranking::placeOf(int teamId, int fans) const
{
    const Place own { fans, teamId };
    auto ahead = std::ranges::lower_bound(others(), own, std::less()) - others().begin();
    // The id has to advance for every entry, so ++id comes before the && that may skip the
    // comparison. With 2 unplayed and 1 played club ahead, the place is 4.
    for (int id = OTHER_CLUBS; const int theirs : played())
        ahead += ++id != teamId && Place { theirs, id } < own;
    return 1 + int(ahead);
}

std::vector<int> Ranking::best(std::size_t count) const
{
    // No more than `count` of the unplayed clubs can be among the best, so the rest needn't be
    // sorted. `count` mustn't exceed their number.
    std::vector<Place> places(others().begin(), others().begin() + std::ptrdiff_t(count));
    for (int id = OTHER_CLUBS; const int fans : played())
        places.push_back({ fans, ++id });
    std::ranges::partial_sort(places, places.begin() + std::ptrdiff_t(count), std::less());
    std::vector<int> clubs;
    for (const auto& place : places)
        if (clubs.size() < count)
            clubs.push_back(place.teamId);
    return clubs;
}

void Ranking::save(const Club& club) const
{
    // For an unplayed club this wraps around, but the check of the id comes before its use.
    const auto at = std::size_t(club.teamId - OTHER_CLUBS - 1);
    if (club.teamId <= OTHER_CLUBS || club.teamId >= NATIONS
        || (at < played().size() && played()[at] == club.spectators))
        return;
    // The condition above has called played(), so the list exists here. Saving the fifth club in a
    // list of three fills the fourth entry with -1.
    _played->resize(std::max(_played->size(), at + 1), NOBODY);
    (*_played)[at] = club.spectators;
    _store.save(KIND, PLAYED, std::vector<Value>(_played->begin(), _played->end()));
}

}
