#include "server/field/StoredPlays.h"

#include "runtime/Numbers.h"

#include <algorithm>
#include <array>
#include <type_traits>

namespace server {

// Stored plays have the places of their endings in this list, so new ones go to its end.
constexpr auto ENDINGS = std::to_array<std::string_view>({ "", "touchdown", "twoPointsConversion", "safety",
    "touchback", "fieldgoal_success", "fieldgoal_fail", "transformation_success", "transformation_fail", "end" });

// Passes the figures of a play to `use` in the order in which they are stored: as whole numbers, and those with a
// second argument as that many parts of a unit. New figures go to the end. Plays that were stored without them have 0
// there.
static void forFigures(auto& play, auto use)
{
    constexpr int PARTS = 100;
    use(play.kind);
    use(play.outcome);
    use(play.number);
    use(play.period);
    use(play.down);
    use(play.dom);
    use(play.start, PARTS);
    use(play.objective, PARTS);
    use(play.caught, PARTS);
    use(play.end, PARTS);
    use(play.hasNewDowns);
    use(play.scoreDom);
    use(play.scoreExt);
    use(play.aim, PARTS);
    use(play.receiver);
    use(play.foul.yards, PARTS);
    use(play.foul.slot);
    use(play.foul.card);
    use(play.tries);
    use(play.pace, PARTS);
    use(play.clock);
    use(play.clockUsed);
    use(play.holding);
    use(play.flying);
    use(play.running);
}

Play rounded(Play play)
{
    forFigures(play, [](auto& figure, int parts = 1) {
        if constexpr (std::is_floating_point_v<std::decay_t<decltype(figure)>>)
            figure = nearest(figure * parts) / parts;
    });
    return play;
}

// Adds a number to the text, five bits a letter, the lowest first. All letters but the last have MORE added. The lowest
// bit is the sign.
constexpr char FIRST = '0';
constexpr unsigned BITS = 5, MORE = 1 << BITS;

static void write(std::string& text, int number)
{
    unsigned rest = number < 0 ? unsigned(-number) << 1 | 1 : unsigned(number) << 1;
    for (; rest >= MORE; rest >>= BITS)
        text += char(FIRST + MORE + rest % MORE);
    text += char(FIRST + rest);
}

static int read(std::string_view& text)
{
    unsigned number = 0;
    bool hasMore = true;
    for (unsigned shift = 0; hasMore && !text.empty() && shift < 32; shift += BITS) {
        const auto letter = unsigned(text.front() - FIRST);
        text.remove_prefix(1);
        number |= letter % MORE << shift;
        hasMore = letter >= MORE;
    }
    return number & 1 ? -int(number >> 1) : int(number >> 1);
}

std::string pack(const Play& play, std::vector<Value>& drawings)
{
    std::string text;
    write(text, int(std::ranges::find(ENDINGS, play.ending) - ENDINGS.begin()));
    for (const Value& drawn : { play.strategy, play.defence }) {
        // Copies share their entries, which saves most of the long comparisons.
        const auto isSame
            = [&](const Value& known) { return known.entries().data() == drawn.entries().data() || known == drawn; };
        const auto place = std::ranges::find_if(drawings, isSame) - drawings.begin();
        if (place == std::ssize(drawings))
            drawings.push_back(drawn);
        write(text, int(place));
    }
    forFigures(play, [&](auto figure, int parts = 1) { write(text, toInt(nearest(double(figure) * parts))); });
    return text;
}

Play unpack(std::string_view text, const std::vector<Value>& drawings)
{
    Play play;
    play.ending = ENDINGS.at(std::size_t(read(text)));
    play.strategy = drawings.at(std::size_t(read(text)));
    play.defence = drawings.at(std::size_t(read(text)));
    forFigures(play, [&](auto& figure, int parts = 1) {
        using Figure = std::decay_t<decltype(figure)>;
        if constexpr (std::is_floating_point_v<Figure>)
            figure = double(read(text)) / parts;
        else
            figure = Figure(read(text));
    });
    return play;
}

}
