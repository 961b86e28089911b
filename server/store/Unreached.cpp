/*
 * Lists the records of a database file that are no longer needed, judged by their age and by what
 * still refers to them, and removes nothing itself. The search opens the file, lays views over the
 * JSON texts, and runs one query that reads those views and the table records side by side. The
 * query first gathers what is still in use, from clubs to seasons, tournaments and wars, and from
 * these to matches; gone then collects the rest. That order matters: a league keeps its matches
 * only while the league itself stays.
 */
#include "server/store/Unreached.h"

#include "core/Fields.h"
#include "server/store/Database.h"
#include "server/store/Kinds.h"

namespace server {

// Creates a view for each kind with a class, with a column for each field. If a field is renamed, the query below fails
// and nothing is removed. Reading the old name from the record would give NULL instead, and the matches listed there
// would be removed by mistake.
static void showFields(Database& database)
{
    // The texts are built on the first call and reused for later files, which relies on the kinds
    // and their fields staying the same while the program runs. A local static is initialised only
    // once even if two threads arrive together.
    static const auto views = [] {
        std::vector<std::string> all;
        for (const auto& [name, type] : Kind::all()) {
            // A kind without a class has no known fields, so the query can reach its records only
            // through the table records.
            if (!type)
                continue;
            // A kind war with a written field endTime gives: CREATE TEMP VIEW "war" AS SELECT
            // records.id, record ->> 'endTime' AS "endTime" FROM records WHERE kind = 'war'. The
            // quotes are needed for names such as match, which is a keyword in SQLite.
            auto view = "CREATE TEMP VIEW \"" + std::string(name) + "\" AS SELECT records.id";
            // A field id is skipped because records.id already provides that column. A list comes
            // out of ->> as JSON text, so json_each() and json_tree() can take it apart again in
            // the query.
            for (const auto& field : type->create()->fields().all())
                if (const std::string column(field.name); field.options & core::WRITTEN && column != "id")
                    view += ", record ->> '" + column + "' AS \"" + column + "\"";
            all.push_back(view + " FROM records WHERE kind = '" + std::string(name) + "'");
        }
        return all;
    }();
    // TEMP views belong to the connection and vanish with it, so each opened database needs them
    // anew, and the file itself isn't changed by them.
    for (const auto& view : views)
        database.run(view.c_str());
}

// One table for each kind that would otherwise grow for ever. Clubs with a manager have ids above 10000. National teams
// have ids from 1000000 on, a hundred for each world cup. Records of other clubs are only needed for a while.
static constexpr auto QUERY = R"(
WITH
now(time) AS MATERIALIZED (SELECT record ->> 'last' FROM records WHERE kind = 'time'),
ago(days, time) AS MATERIALIZED (SELECT value, time - value * 86400000.0 FROM now, json_each('[1, 3, 15, 45]')),

nations(cup) AS MATERIALIZED
    (SELECT number FROM worldcup WHERE nation > 0),
teams(id) AS MATERIALIZED
    (SELECT id FROM records WHERE kind IN ('club', 'calendar', 'due', 'matchNews', 'inbox', 'leagueOf', 'cupOf')
        AND (id + 0 BETWEEN 10001 AND 999999 OR (id - 1000000) / 100 IN nations)),

pastSeasons(kind, id) AS MATERIALIZED
    (SELECT 'league', id FROM league, ago WHERE days = 15 AND startTime < time
    UNION ALL SELECT 'cup', id FROM cup, ago WHERE days = 15 AND startTime < time),
-- When a manager comes back, however late, the clubs of his last season rise. So that season is still needed.
heldSeasons(kind, id) AS MATERIALIZED
    (SELECT replace(kind, 'Of', ''), CAST(record ->> '$' AS TEXT) FROM records
        WHERE kind IN ('leagueOf', 'cupOf') AND id IN teams),
pastPlaces(kind, id, season) AS MATERIALIZED
    (SELECT kind, id, CAST(record ->> '$' AS TEXT) FROM records WHERE kind IN ('leagueOf', 'cupOf')
        AND id NOT IN teams AND (replace(kind, 'Of', ''), CAST(record ->> '$' AS TEXT)) IN pastSeasons
        AND (replace(kind, 'Of', ''), CAST(record ->> '$' AS TEXT)) NOT IN heldSeasons),
places(season) AS MATERIALIZED
    (SELECT CAST(record ->> '$' AS TEXT) FROM records WHERE kind IN ('leagueOf', 'cupOf')
        AND (kind, id) NOT IN (SELECT kind, id FROM pastPlaces)
    UNION SELECT 'worldcup' || cup FROM nations),
goneSeasons(kind, id) AS MATERIALIZED (SELECT * FROM pastSeasons WHERE id NOT IN places),

goneTournaments(id) AS MATERIALIZED
    (SELECT id FROM tournament, ago WHERE days = 15 AND startTime < time
        AND id + 0 NOT IN (SELECT record ->> 'tournamentId' FROM records WHERE kind = 'tournamentOf')),
goneWars(id) AS MATERIALIZED
    (SELECT id FROM war, ago WHERE days = 15 AND endTime < time
        AND id + 0 NOT IN (SELECT record ->> '$' FROM records WHERE kind = 'warOf')),

-- Matches that a calendar, a season, a cup, a tournament, a war or a chat refers to.
knownMatches(id) AS MATERIALIZED
    (SELECT value FROM records, json_each(record) WHERE kind = 'calendar' AND records.id IN teams
    UNION SELECT atom FROM league, json_tree(matches)
        WHERE ('league', league.id) NOT IN goneSeasons AND atom IS NOT NULL
    UNION SELECT atom FROM records, json_tree(record) WHERE kind = 'cup'
        AND (kind, records.id) NOT IN goneSeasons AND atom IS NOT NULL
    UNION SELECT atom FROM tournament, json_tree(rounds)
        WHERE tournament.id NOT IN goneTournaments AND atom IS NOT NULL
    UNION SELECT value FROM war, json_each(matches) WHERE war.id NOT IN goneWars
    UNION SELECT CASE WHEN json_valid(atom) THEN atom ->> 'matchId' END AS told FROM records, json_tree(record)
        WHERE kind = 'chat' AND json_tree.type = 'text' AND told IS NOT NULL),
matches(id, startTime, dom, ext, isGone) AS MATERIALIZED
    (SELECT id, startTime, dom, ext, startTime < time AND id + 0 NOT IN knownMatches FROM "match", ago WHERE days = 3),
keptMatches(id) AS MATERIALIZED (SELECT id + 0 FROM matches WHERE NOT isGone),
-- Matches can be watched again for 45 days.
replays(id) AS MATERIALIZED (SELECT id FROM matches, ago WHERE days = 45 AND NOT isGone AND startTime >= time),
parts(id) AS MATERIALIZED
    (SELECT atom FROM records, json_tree(record) WHERE kind = 'contest' AND json_tree.type = 'text'),

gone(kind, id) AS MATERIALIZED (
SELECT 'match', id FROM matches WHERE isGone
UNION ALL SELECT kind, id FROM records WHERE kind = 'contest' AND id NOT IN replays
UNION ALL SELECT kind, id FROM records, ago WHERE kind = 'contestPart' AND days = 45
    AND substr(id, 1, instr(id, '/') - 1) + 0 < time / 2592000000 - 1 AND id NOT IN parts
UNION ALL SELECT kind, id FROM pastPlaces
UNION ALL SELECT kind, id FROM goneSeasons
UNION ALL SELECT 'tournament', id FROM goneTournaments
UNION ALL SELECT kind, id FROM records WHERE kind IN ('tournamentCode', 'openTournament')
    AND record ->> '$' NOT IN (SELECT id + 0 FROM records WHERE kind = 'tournament' AND id NOT IN goneTournaments)
UNION ALL SELECT 'war', id FROM goneWars
UNION ALL SELECT kind, id FROM records WHERE kind = 'calendar' AND id NOT IN teams
    AND NOT EXISTS (SELECT * FROM json_each(record) WHERE value IN keptMatches)
UNION ALL SELECT kind, id FROM records WHERE kind IN ('club', 'clubBrief', 'due', 'matchNews', 'inbox')
    AND id NOT IN teams
UNION ALL SELECT kind, id FROM records WHERE kind = 'nation' AND (id - 1000000) / 100 NOT IN nations
    AND id + 0 NOT IN (SELECT dom FROM matches WHERE NOT isGone UNION SELECT ext FROM matches WHERE NOT isGone)
-- While the chat still has lines that a former member has read, the number is needed in case he returns.
UNION ALL SELECT read.kind, read.id FROM records AS read
    LEFT JOIN records AS room ON room.kind = 'chat' AND room.id = substr(read.id, 1, instr(read.id, '/') - 1)
    WHERE read.kind = 'chatRead' AND read.record ->> '$' <= ifnull(room.record ->> 'dropped', 1e9)
        AND NOT EXISTS (SELECT * FROM records AS member WHERE member.kind = 'guildOf'
            AND member.id = substr(read.id, instr(read.id, '/') + 1) AND member.record ->> '$' = room.id + 0)
UNION ALL SELECT kind, id FROM records WHERE kind IN ('chat', 'warOf')
    AND id NOT IN (SELECT id FROM records WHERE kind = 'guild')
UNION ALL SELECT kind, records.id FROM records, ago WHERE kind = 'answer' AND days = 1 AND record ->> 'time' < time
-- Actions are stored to recognise repeated ones, and a repetition comes sooner than that.
UNION ALL SELECT kind, records.id FROM records, ago WHERE kind = 'action' AND days = 45 AND record ->> '_d' < time
-- Names, devices and accounts that were released.
UNION ALL SELECT kind, id FROM records WHERE record = 'null')

SELECT kind, id, mark FROM gone JOIN records USING (kind, id)
)";

// Seasons show how the tables of the query depend on each other. Say league 70 started 20 days
// ago, and the leagueOf records of clubs 5000 and 10001 both name it. Club 10001 is in teams, so
// the league is in heldSeasons, and the league and both places stay. Without club 10001, the place
// of club 5000 is in pastPlaces, no other place names the league, and both go in the same search.
std::vector<Unreached> findUnreached(const std::filesystem::path& file)
{
    std::vector<Unreached> found;
    try {
        Database database(file, Database::Look);
        // Must run before the query, which uses league, cup, worldcup, tournament, war and match
        // like tables.
        showFields(database);
        // Ages count back from the stored time, not from the machine's clock: 3 days are 3 *
        // 86400000 = 259200000 milliseconds. National team 1000205 belongs to world cup (1000205 -
        // 1000000) / 100 = 2. Ids are texts, so + 0 or CAST brings both sides to one type before
        // they are compared. The tests for NOT NULL must stay: json_tree() gives a NULL atom for
        // each list or record, and with a single NULL in knownMatches, NOT IN would never be true
        // and no match would be found.
        database.run(QUERY, {}, [&](Database::Row row) {
            // Columns are read by position, so the last SELECT must keep the order kind, id, mark.
            // The mark belongs to the content that was searched, which lets a caller notice a
            // later change.
            found.push_back({ std::string(row[0]), std::string(row[1]), std::string(row[2]) });
        });
    } catch (const StorageError&) {
        // Records found before the error are dropped as well. The caller can't tell this result
        // from a search that found nothing; other exceptions pass through.
        return {};
    }
    return found;
}

}
