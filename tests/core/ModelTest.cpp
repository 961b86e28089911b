/*
 * Checks how models take values from JSON, give them back and print themselves, using three small
 * models made for the purpose. A model's fields() table ties each JSON name to a member, a getter
 * or a getter and setter, and entries marked WRITTEN go into toJSON while the rest can still be
 * read from JSON or by name. The tables are function-local statics, built on the first call and
 * shared by all instances. JSON text goes through readJson and JSONUtils into a model, and the
 * tests compare the members or the text that writeJson gives back.
 */
#include "core/Fields.h"
#include "core/ObjectUtils.h"
#include "runtime/Json.h"
#include "runtime/Signal.h"

#include <cmath>
#include <gtest/gtest.h>

using namespace core;

namespace {

struct Player : Model {
    std::string playerId;
    std::string name;
    double quality = 1;
    std::int32_t age = 1;
    std::uint32_t tickets = 1;
    bool hurt = true;

    const Fields& fields() const override
    {
        static const Fields fields {
            { "playerId", &Player::playerId, WRITTEN },
            { "name", &Player::name, WRITTEN },
            { "quality", &Player::quality },
            { "age", &Player::age },
            { "tickets", &Player::tickets },
            { "hurt", &Player::hurt },
        };
        return fields;
    }
};

struct Kicker : Player {
    std::vector<double> kicks { 1, 2 };

    // Derived from quality and listed without a setter, so set("range", 100) changes nothing and a
    // quality of 4 still gives 8.
    double range() const { return quality * 2; }

    const Fields& fields() const override
    {
        // The qualified call takes the table of the base without virtual dispatch; a plain
        // fields() would enter this function again while its static is being built. Passing the
        // base first puts the inherited fields ahead of the new ones.
        static const Fields fields { Player::fields(),
            { { "kicks", &Kicker::kicks, WRITTEN }, { "range", &Kicker::range } } };
        return fields;
    }
};

struct Team : Model {
    Ref<Player> captain;
    std::vector<Ref<Player>> players;
    std::vector<Value> gears;
    // The "old" key shows whether a record from JSON replaces this one or is merged into it.
    Value data = Value::record({ { "old", 1 } });
    double fans = 0;
    int changes = 0;

    double money() const { return _money; }
    // Counts its calls, so a test can tell that JSON without "money" does not reach the setter.
    void setMoney(double money)
    {
        _money = money;
        ++changes;
    }
    // Has no getter beside it in the table, so the value is checked through fans.
    void setUnread(std::uint32_t count) { fans = count; }

    const Fields& fields() const override
    {
        static const Fields fields {
            { "captain", &Team::captain, WRITTEN },
            { "players", &Team::players, WRITTEN },
            { "gears", &Team::gears },
            { "data", &Team::data },
            { "money", &Team::money, &Team::setMoney, WRITTEN },
            { "unread", &Team::setUnread },
        };
        return fields;
    }

private:
    double _money = 0;
};

}

TEST(Model, ConvertsEachFieldToItsType)
{
    const auto read = [](const char* json) { return JSONUtils::fromJSON(make<Player>(), readJson(json)); };

    // Leading digits are enough for a number, so "8.5 %" gives 8.5. The -1 wraps round to 2^32 - 1
    // in the unsigned field, and a name without a field is ignored.
    auto player = read(R"({"playerId":7,"quality":"8.5 %","age":"42px","tickets":-1,"hurt":"true","unknown":{}})");
    EXPECT_EQ(player->playerId, "7");
    EXPECT_EQ(player->quality, 8.5);
    EXPECT_EQ(player->age, 42);
    EXPECT_EQ(player->tickets, 4294967295);
    EXPECT_TRUE(player->hurt);

    // Booleans are not numbers here: a double becomes NaN and an integer 0. The number 1 is no
    // true either, though the text "true" is.
    player = read(R"({"playerId":true,"quality":false,"age":12.7,"tickets":true,"hurt":1})");
    EXPECT_EQ(player->playerId, "true");
    EXPECT_TRUE(std::isnan(player->quality));
    EXPECT_EQ(player->age, 12);
    EXPECT_EQ(player->tickets, 0u);
    EXPECT_FALSE(player->hurt);

    // A null that is present overwrites the default with the empty value of the type, while
    // tickets, which is absent, keeps its 1.
    player = read(R"({"playerId":null,"quality":null,"age":null,"hurt":null})");
    EXPECT_EQ(player->playerId, "");
    EXPECT_TRUE(std::isnan(player->quality));
    EXPECT_EQ(player->age, 0);
    EXPECT_EQ(player->tickets, 1u);
    EXPECT_FALSE(player->hurt);
}

TEST(Model, UpdatesTheNestedModelsThatItHas)
{
    const auto team = make<Team>();
    JSONUtils::fromJSON(team, readJson(R"({"captain":{"name":"Mike","age":30},"players":[{"name":"Al"},null],
        "gears":{"0":"a","1":"b","3":"d"},"data":{"new":2},"money":5,"unread":3})"));
    // Held to prove that later updates change this same object instead of making a new captain.
    const Ref<Player> captain = team->captain;
    JSONUtils::fromJSON(team, readJson(R"({"captain":{"name":"Joe"}})"));
    // Without a provider, a null leaves the nested model in place, and so does a null for the
    // whole team.
    JSONUtils::fromJSON(team, readJson(R"({"captain":null})"));
    JSONUtils::fromJSON(team, nullptr);

    EXPECT_EQ(team->captain, captain);
    EXPECT_EQ(captain->name, "Joe");
    EXPECT_EQ(captain->age, 30);
    ASSERT_EQ(team->players.size(), 2u);
    EXPECT_EQ(team->players[0]->name, "Al");
    EXPECT_EQ(team->players[1], nullptr);
    // The keys "0", "1" and "3" are taken as list positions, and "d" is dropped because position 2
    // is missing.
    EXPECT_EQ(team->gears, (std::vector<Value> { "a", "b" }));
    EXPECT_EQ(team->data, Value::record({ { "new", 2 } }));
    EXPECT_EQ(team->money(), 5);
    EXPECT_EQ(team->fans, 3);
    EXPECT_EQ(team->changes, 1);

    JSONUtils::fromJSON(team, readJson(R"({"players":false,"gears":null})"));
    EXPECT_TRUE(team->players.empty());
    EXPECT_TRUE(team->gears.empty());
}

TEST(Model, KeepsModelsByKey)
{
    // The "old" entry must go, since the JSON replaces the whole map. A null stays as an entry,
    // and "K" comes first because std::map sorts its keys.
    std::map<std::string, Ref<Player>> squad { { "old", make<Player>() } };
    JSONUtils::fromJSONArray(squad, readJson(R"({"QB":{"playerId":7},"K":null})"));
    EXPECT_EQ(writeJson(JSONUtils::toJSON(squad)), R"({"K":null,"QB":{"playerId":"7","name":""}})");
    std::map<std::string, double> wins { { "old", 1 } };
    // List positions become the keys "0" and "1".
    JSONUtils::setTypedValue(wins, readJson(R"(["3",4])"), {});
    EXPECT_EQ(wins, (std::map<std::string, double> { { "0", 3 }, { "1", 4 } }));
    JSONUtils::setTypedValue(wins, nullptr, {});
    EXPECT_TRUE(wins.empty());
}

TEST(Model, AsksItsProviderForEachNestedModel)
{
    const auto shared = make<Player>();
    std::string asked;
    ModelProvider provider = [&](const ModelType& type, const Value& json, Ref<Model> current) -> Ref<Model> {
        // The log shows that the null captain is asked about together with the model held so far,
        // but the null in the list is not asked about at all. The answer is final, so a null from
        // here does clear the captain.
        asked += type.is<Player>() ? "player " : "other ";
        asked += writeJson(json) + (current ? " held\n" : "\n");
        return json ? shared : nullptr;
    };
    const auto team = make<Team>();
    team->captain = make<Player>();
    JSONUtils::fromJSON(team, readJson(R"({"captain":null,"players":[7,null]})"), provider);

    EXPECT_EQ(asked, "player null held\nplayer 7\n");
    EXPECT_EQ(team->captain, nullptr);
    EXPECT_EQ(team->players, (std::vector<Ref<Player>> { shared, nullptr }));
}

TEST(Model, WritesItsMarkedFieldsAndTheInheritedOnesFirst)
{
    const auto team = make<Team>();
    const auto kicker = make<Kicker>();
    kicker->playerId = "7";
    // The list is declared for Player, yet kicks is written, because fields() is virtual.
    team->players = { kicker, nullptr };
    EXPECT_EQ(writeJson(team->toJSON()),
        R"({"captain":null,"players":[{"playerId":"7","name":"","kicks":[1,2]},null],"money":0})");
}

TEST(Model, HasFieldsByName)
{
    const auto kicker = make<Kicker>();
    kicker->set("quality", 4);
    kicker->set("range", 100);
    EXPECT_EQ(kicker->get("quality"), 4);
    EXPECT_EQ(kicker->get("range"), 8);
    EXPECT_TRUE(kicker->get("rage").isUndefined());
}

TEST(Model, IsDumpedWithItsReadableFields)
{
    const auto kicker = make<Kicker>();
    kicker->name = "Al";
    // The dump also takes fields that are not WRITTEN and the computed range. A list appears as
    // joined text first, then item by item one level deeper.
    EXPECT_EQ(ObjectUtils::toIndentedString(*kicker, "kicker", "\t"),
        "\tkicker: [object Object]\n\t\tplayerId: \n\t\tname: Al\n\t\tquality: 1\n\t\tage: 1\n\t\ttickets: 1\n"
        "\t\thurt: true\n\t\tkicks: 1,2\n\t\t\t0: 1\n\t\t\t1: 2\n\t\trange: 2\n");
}
