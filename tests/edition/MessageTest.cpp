/*
 * Opens one message for each type that has an English text, and checks that it leads to a page
 * unless its type is listed as a mere result. The types come from the keys of the language file,
 * so a new type is tested as soon as it has a text.
 */
#include "StartTest.h"
#include "Worlds.h"
#include "game/CAssets.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/inbox/CMessage.h"
#include "game/shell/VMain.h"

#include <algorithm>

namespace {

struct MessageTest : ShownStartTest {
    MessageTest()
    {
        host.world = played("nation");
        start();
    }
};

}

TEST_F(MessageTest, EveryMessageLeadsToAPageUnlessItOnlyTellsAResult)
{
    constexpr std::string_view RESULTS[] { "guild.excluded", "guild.war.drawn", "guild.war.lost", "guild.war.won",
        "hcup.rewards", "league.rewards", "worldcup.rewards" };
    constexpr std::string_view TEXT = "message.type.";
    const Value texts = readAmf(Folder(FILES).file("assets/lang/en.amf").read());
    int types = 0;
    for (const auto& [key, text] : texts.entries()) {
        if (!key.starts_with(TEXT))
            continue;
        ++types;
        const auto message = make<Message>();
        message->type = key.substr(TEXT.size());
        message->data = { { "guildId", 3 } };
        EXPECT_TRUE(G::assets().getAtlasTexture("main", message->kind().icon)) << key;
        // A page left by the previous message would otherwise count as the page of this one.
        main().cui->closeViews(false);
        program.loop.advance(1s);
        main().cmessage->selectHandler(message);
        program.loop.advance(1s);
        EXPECT_EQ(!main().cui->main->views.current, bool(std::ranges::count(RESULTS, message->type))) << key;
    }
    // Without this, the test would pass if no key had the prefix.
    EXPECT_GT(types, 20);
}
