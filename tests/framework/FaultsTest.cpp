/*
 * Plays one account on two simulated phones against a server that fails at random, then expects
 * both phones and the server to agree. A seeded generator chooses the steps: play changes data or
 * adds actions, disturb causes a failure, recover ends it, and compare checks the outcome. Saves
 * and reloads are collected as they start and judged after the recovery, because they may stay
 * open while the server fails. The devices write keys that begin with their own names, apart from
 * the shared key "last", so the expected result stays known although the requests mix.
 */
#include "AnyTrouble.h"
#include "Seed.h"
#include "TestGame.h"
#include "core/ObjectUtils.h"
#include "framework/MiniGameAssets.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameServer.h"
#include "runtime/Json.h"

#include <random>

namespace {

// One manager with two devices, and a server that fails in every way.
struct FaultsTest : GameTest {
    struct Device {
        std::string name;
        Ref<MiniGame> game {};
        // What the manager has changed on this device, and must find on both in the end.
        std::map<std::string, Value> changes {};
        std::size_t actions = 0;
        // The last value that this device has written to "last", the key that both devices write.
        int last = 0;
    };
    // A device that shares no stores with the other one.
    struct Phone : DeviceAPIPlayStore {
        using DeviceAPIPlayStore::DeviceAPIPlayStore;
        Ref<LocalData> getLocalData(const std::string& name) override
        {
            return DeviceAPIPlayStore::getLocalData(applicationId() + "_" + name);
        }
    };

    FaultsTest()
    {
        // The required build 8 lies between the 7 that disturb sets and the 9 that recover
        // restores.
        host.config.set("builds", { { "required", { { "playstore", 8 } } } });
        // Each start through Roots replaces both games. The loop needs references, since boot
        // stores the new game in the device itself.
        Roots::current().boot = [this] {
            for (auto& device : devices)
                boot(device);
            return devices.front().game;
        };
    }
    // The second game is not handed to Roots, so it is ended here.
    ~FaultsTest() override { end(devices.back()); }

    void boot(Device& device)
    {
        end(device);
        const auto hub = localHub(host.address());
        hub->device = make<Phone>(make<System>(), device.name);
        hub->network = make<Network>(online);
        device.game = make<MiniGame>(build, hub);
        MiniGameAir::init(*device.game, host.address() + "/assets/");
    }
    static void end(const Device& device)
    {
        if (!device.game || device.game->disposed())
            return;
        device.game->dispose();
        device.game->display->stop();
        device.game->assets->dispose();
    }

    int pick(int count) { return int(random() % unsigned(count)); }

    // Returns a random value, which is often the former one.
    Value anything()
    {
        // Two of three calls give a plain number from 0 to 2, the others a list or a record made
        // of one to three such numbers.
        if (pick(3))
            return pick(3);
        std::vector<Value> items(std::size_t(1 + pick(3)));
        std::ranges::generate(items, [&] { return Value(pick(3)); });
        return pick(2) ? Value(items) : Value { { "first", items.front() }, { std::to_string(pick(3)), items.back() } };
    }
    void change(Device& device, Value& data)
    {
        const auto key = device.name + std::to_string(pick(4));
        auto& place = pick(2) ? data : data.at("tutorial");
        // One change in four is a removal. It is recorded as an undefined value, so compare
        // expects the key to be missing.
        const auto value = pick(4) ? anything() : Value();
        if (value.isUndefined())
            place.remove(key);
        else
            place.set(key, value);
        device.changes[&place == &data ? key : "tutorial/" + key] = value;
    }
    void play(Device& device)
    {
        const auto& member = device.game->member;
        if (!member->me || device.game->disposed())
            return;
        switch (pick(6)) {
        case 0:
            member->addAction("/" + device.name, Value::record(), pick(2));
            ++device.actions;
            break;
        case 1:
            // The count runs over both devices, so no two writes of "last" are equal and the value
            // tells who wrote it.
            member->me->data.set("last", device.last = ++played);
            break;
        default:
            change(device, member->me->data);
        }
        // Twelve of sixteen steps save, one reloads and three leave the change unsent for a later
        // request.
        if (pick(4))
            waitFor(device, member->save());
        else if (!pick(4))
            waitFor(device, member->reload());
    }
    // Keeps the game beside the promise, because a reboot may put another game into the device
    // before compare looks.
    void waitFor(const Device& device, Promise<> promise) { waiting.emplace_back(device.game, std::move(promise)); }

    void disturb()
    {
        static constexpr const char* PATHS[] { "/save", "/save", "/load", "/connect", "" };
        static constexpr const char* CODES[] { "session_expired", "serverIsLoading", "force_reboot", "closed" };
        server::Trouble trouble;
        switch (pick(9)) {
        case 0:
            return host.endSessions();
        case 1:
            return host.goDown();
        case 2:
            build = 7;
            devices[std::size_t(pick(2))].game->booter->reboot();
            return;
        case 3:
            trouble = { .times = 1 + pick(3), .code = CODES[pick(4)] };
            break;
        default:
            trouble = anyTrouble(random);
        }
        // Set last, because the assignments above replace the whole trouble.
        trouble.path = PATHS[pick(5)];
        host.cause(trouble);
    }
    void recover()
    {
        host.goUp();
        host.endTroubles();
        if (std::exchange(build, 9) != 9) // the manager has updated the game
            Roots::current().reboot();
    }

    // Expects both devices and the server to have all that the manager did.
    void compare(const std::string& memberId)
    {
        for (const auto& [root, promise] : std::exchange(waiting, {}))
            EXPECT_TRUE(promise.completed() || root->disposed());
        // A reload sends unsaved changes as well, so the second device's may alter the server
        // after the first has read it. The first therefore reloads again.
        for (const auto& device : { devices[0], devices[1], devices[0] }) {
            const auto reloaded = device.game->member->reload();
            program.loop.advance(1s);
            EXPECT_TRUE(reloaded.resolved());
        }
        const auto saved = host.store().load("member", memberId)["data"];
        // Either device's last write may have reached the server later, so both values are right;
        // an older one would be a reverted change.
        EXPECT_TRUE(
            !saved.has("last") || saved["last"] == Value(devices[0].last) || saved["last"] == Value(devices[1].last));
        const auto actions = host.store().list("action", memberId);
        for (const auto& device : devices) {
            for (const auto& [path, value] : device.changes) {
                // Cuts off the nine characters of "tutorial/": "tutorial/a2" is looked up as "a2"
                // in the tutorial.
                const auto& found = path.starts_with("tutorial/") ? saved["tutorial"][path.substr(9)] : saved[path];
                EXPECT_TRUE(ObjectUtils::diff(found, value).isNull()) << path << asText(found) << asText(value);
            }
            EXPECT_EQ(device.game->member->me->data, saved);
            const auto isMine = [&](const Value& each) { return each["_a"] == Value("/" + device.name); };
            EXPECT_EQ(std::ranges::count_if(actions.items(), isMine), device.actions);
        }
    }
    static std::string asText(const Value& value) { return writeJson(Value::list({ value })); }

    double build = 9;
    std::array<Device, 2> devices { Device { "a" }, Device { "b" } };
    std::vector<std::pair<Ref<MiniGame>, Promise<>>> waiting;
    int played = 0;
    std::mt19937 random;
};

TEST_F(FaultsTest, NoChangeIsLostDoubledOrReverted)
{
    random.seed(seedOr(12));

    start();
    const auto me = game().member->me;
    devices[1].game->member->changeAccount(me->memberId, me->c);
    program.loop.advance(1s);
    ASSERT_EQ(devices[1].game->memberId(), me->memberId);

    for (int round = 0; round < 8 && !HasFailure(); ++round) {
        for (int step = 0; step < 50; ++step) {
            play(devices[std::size_t(pick(2))]);
            if (!pick(6))
                disturb();
            if (!pick(12))
                recover();
            // Two of three steps take less than 50 ms, so requests overlap; the others take up to
            // four seconds, enough for delayed saves to start.
            program.loop.advance(Millis(pick(3) ? pick(50) : pick(4000)));
        }
        recover();
        program.loop.advance(40s);
        compare(me->memberId);
    }
}

}
