#pragma once

#include "Worlds.h"
#include "framework/MiniGameBoot.h"
#include "framework/TestGame.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/team/CTeam.h"
#include "server/store/Store.h"

using namespace game;

// The club's buildings in the game and on its server. The manager agrees to each purchase, and no assets are loaded.
struct GroundsTest : GameTest {
    struct Screen : CUI {
        using CUI::CUI;
        Promise<> showPremiumConfirm(int premium, std::string action, Value) override
        {
            static_cast<Main&>(game).asked.push_back(action + " " + std::to_string(premium));
            return resolvedWith();
        }
        Promise<> showError(Failure error, std::string) override
        {
            static_cast<Main&>(game).errors.push_back(error.code());
            return resolvedWith();
        }
        Promise<> showAlert(std::string text, std::string, std::string) override
        {
            static_cast<Main&>(game).errors.push_back(text);
            return resolvedWith();
        }
        Promise<bool> changeTeamInfo() override { return resolvedWith(false); }
    };
    struct NoAssets : CAssets {
        using CAssets::CAssets;
        Promise<> loadRequired() override { return resolvedWith(); }
        Promise<> loadConnected() override { return resolvedWith(); }
    };
    struct Main : CMain {
        using CMain::CMain;
        Ref<CAssets> createCAssets() override { return make<NoAssets>(*this); }
        Ref<MiniGameUI> createUI() override { return cui = make<Screen>(*this); }
        std::vector<std::string> asked; // purchases that the manager was asked about, with their price in gems
        std::vector<std::string> errors; // codes of errors and texts of alerts that were shown
    };

    GroundsTest()
        : GameTest(Folder(FILES))
    {
        host.world = played("village");
    }
    Ref<MiniGame> create(const Ref<ExternalAPI>& hub) override { return make<Main>(hub); }
    void start()
    {
        GameTest::start();
        program.loop.advance(1s);
        load();
    }
    void load()
    {
        main().cteam->getMyTeam();
        grounds().getBuildings();
        program.loop.advance(1s);
    }

    // Returns what the promise gives within a second.
    template <class T> T settled(const Promise<T>& promise)
    {
        program.loop.advance(1s);
        return promise.value();
    }

    Main& main() { return static_cast<Main&>(game()); }
    CBuilding& grounds() { return *main().cbuilding; }
    Team& team() { return *main().team; }
    // Returns the club's first building of that type.
    Ref<Building> first(std::string_view type) { return grounds().getBuildingsPerType(type).front(); }
    // Returns how many calls the game has made to collect money.
    int pickups() const
    {
        const std::string traces = Log::traces(), call = "request: POST /buildings/pickup";
        int count = 0;
        for (auto at = traces.find(call); at != std::string::npos; at = traces.find(call, at + 1))
            ++count;
        return count;
    }
    // Returns the club as the server stores it.
    Value club() { return host.store().load("club", std::to_string(team().teamId)); }
    // Changes the club on the server, and lets the game load it anew.
    void change(const Fn<void(Value& club)>& edit)
    {
        Value changed = club();
        edit(changed);
        host.store().save("club", std::to_string(team().teamId), changed);
        main().cteam->loadTeam();
        grounds().loadBuildings();
        program.loop.advance(1s);
    }

    // Expects the game to show what the server has.
    void compare()
    {
        const auto loadedTeam = main().cserver->loadTeam(), loadedGrounds = main().cserver->loadBuildings();
        program.loop.advance(100ms);
        ASSERT_TRUE(loadedTeam.resolved() && loadedGrounds.resolved());
        EXPECT_EQ(team().money(), loadedTeam.value()["money"].number());
        EXPECT_EQ(team().premium(), loadedTeam.value()["premium"].number());
        const Value& slots = loadedGrounds.value()["list"];
        ASSERT_EQ(grounds().buildings.size(), slots.size());
        EXPECT_EQ(grounds().positionPriceMoney, loadedGrounds.value()["money"].number());
        for (const Value& slot : slots.items()) {
            const auto shown = grounds().getBuildingAt(int(slot["position"].number()));
            ASSERT_TRUE(shown) << slot["position"].toText();
            SCOPED_TRACE(shown->toString());
            EXPECT_EQ(shown->buildingId, slot["buildingId"].number());
            EXPECT_EQ(shown->typeName(), slot["type"].text());
            EXPECT_EQ(shown->level, slot["level"].number());
            EXPECT_EQ(shown->isUnderConstruction(), isSet(slot["buildingTime"].toNumber()));
            EXPECT_EQ(shown->moneyTickets, slot["moneyTickets"].number());
        }
        for (const auto& [name, type] : grounds().buildingTypes)
            EXPECT_EQ(type->number, std::ssize(grounds().getBuildingsPerType(name))) << name;
    }
};
