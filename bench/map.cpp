// The home screen of a club with a building on every slot, while it pans over the map.
#include "Bench.h"
#include "Tap.h"
#include "TestProgram.h"
#include "Worlds.h"
#include "app/Entry.h"
#include "framework/Roots.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/building/Building.h"
#include "game/building/CBuilding.h"
#include "game/building/VBuildingMap.h"
#include "game/building/VBuildingMapSky.h"
#include "game/building/VBuildingMapTraffic.h"
#include "game/building/VBuildings.h"
#include "game/team/Team.h"
#include "runtime/display/Window.h"
#include "server/host/Host.h"

#include <GLES3/gl32.h>

#include <numbers>

using namespace framework;

namespace {

// Shows the buildings of a running game in a map view of its own, on the stage of _window. frame()
// draws that stage through the window, while engine() paints it with _painter and takes off the
// time spent in _gpu. Both pan first, so that no two frames in a row show the same part.
class Town {
public:
    Town()
    {
        // Set before the entry is made, since the game loads its club from this host.
        _host.world = played("city");
        _entry = make<app::Entry>(make<System>(), app::Entry::Host { _host.address(), true });
        while (!game().loadCompleted)
            _program.loop.advance(1s);
        // Without a delay the birds set off early enough to be in the measured frames.
        game().config.set("birdsDelayMin", 0);
        game().config.set("birdsDelayMax", 0);
        game().cbuilding->loadBuildings();
        _program.loop.advance(1s);
        _map = &_window.stage().add<game::VBuildings>();
        _map->resize(WIDTH, HEIGHT);
        _map->setup(
            { .buildings = game().cbuilding->buildings, .team = make<game::Team>(), .home = true, .full = true });
        // After this time the birds are on their way across the map.
        _program.loop.advance(5s);
    }
    ~Town()
    {
        // The map goes first, while the game whose buildings it shows is still running.
        _map->removeFromParent(true);
        Roots::current().shutdown();
        _program.loop.advance(1s);
    }

    // Returns what there is to draw, such as "35 buildings, 8 cars, birds".
    std::string toString()
    {
        int buildings = 0;
        // Counts a building only if it stands on one of the listed positions and isn't empty.
        for (const auto& building : _map->buildings())
            buildings += building->position < std::ssize(game::C::BUILDING_POSITIONS) && !building->isEmpty();
        // Takes the first child of the sky for the birds, so this depends on the order in which
        // the sky adds its children.
        const auto& birds = *first<game::VBuildingMapSky>(*_map)->children().front();
        const bool fly = first<game::VBuildingMap>(*_map)->getBounds(birds).contains({ 0, 0 });
        return std::to_string(buildings) + " buildings, "
            + std::to_string(first<game::VBuildingMapTraffic>(*_map)->cars().size()) + " cars, "
            + (fly ? "birds" : "no birds");
    }

    // Returns the time that a whole frame takes.
    double frame()
    {
        return Bench::time([this] {
            pan();
            _window.draw();
            // Waits until the drawing is done. Otherwise the time could end when the commands are
            // merely handed over.
            glFinish();
        });
    }
    // Returns the time of a frame without that of the driver.
    double engine()
    {
        // The callback of _painter adds the time of each batch to _driver, so it has to start at 0
        // for each frame. If a frame takes 6 ms and its batches 4 ms, the result is 2 ms.
        _driver = 0;
        const double time = Bench::time([this] {
            pan();
            _painter.drawInto(_canvas, [this] { _window.stage().paint(_painter, {}); });
        });
        return time - _driver;
    }

private:
    static constexpr int WIDTH = 960, HEIGHT = 640;

    static game::CMain& game() { return static_cast<game::CMain&>(*Roots::current().running()); }

    // Moves the map in circles, past most buildings.
    void pan()
    {
        // A full round takes 600 frames. The 300 frames of a measure go half way, from near (1500,
        // 650) through (1100, 850) to (700, 650).
        _angle += std::numbers::pi / 300;
        _map->centerAt(1100 + 400 * std::cos(_angle), 650 + 200 * std::sin(_angle));
        // Moves the game on by a sixtieth of a second, however long the real frame takes, so that
        // each run animates alike.
        _program.loop.advance(Millis(1000 / 60.0));
    }

    // Declared first, so it is made before the other members and destroyed after them: they come
    // and go while its loop exists.
    TestProgram _program { 1'750'000'000'000 };
    Window _window { "map", WIDTH, HEIGHT, Gpu::Target::Memory };
    server::Host _host { { Folder::ofProgram() } };
    Ref<app::Entry> _entry;
    game::VBuildings* _map = nullptr;
    double _angle = 0;
    double _driver = 0;
    Gpu _gpu;
    Ref<Canvas> _canvas = make<Canvas>(WIDTH, HEIGHT);
    // Declared after _driver and _gpu, which its callback uses.
    Painter _painter { [this](const Batch& batch) { _driver += Bench::time([&] { _gpu.draw(batch); }); } };
};

}

int main(int argc, char** argv)
{
    const Bench bench(argc, argv);
    bench.measure("map-frame", [] {
        Town town;
        // Goes to stderr, so that stdout holds nothing but the measures.
        std::fprintf(stderr, "map-frame draws %s\n", town.toString().c_str());
        return Bench::medianOf(300, [&] { return town.frame(); });
    });
    bench.measure("map-engine", [] {
        Town town;
        return Bench::medianOf(300, [&] { return town.engine(); });
    });
}
