#pragma once

#include "core/Forward.h"
#include "runtime/Files.h"

#include <memory>
#include <typeindex>
#include <unordered_map>

namespace core {

// The running program. A reboot creates the game anew, but not the program. Owns the clock, the loop with its promise
// queue, the files with their pending writes, and objects that all games of this program share.
class Program {
public:
    Program(Folder storage, Folder install)
        : Program(Clock(), std::move(storage), std::move(install))
    {
    }
    // Uses a manual clock that starts at a date, in milliseconds since 1970.
    Program(double date, Folder storage, Folder install)
        : Program(Clock(date), std::move(storage), std::move(install))
    {
    }
    ~Program();
    Program(const Program&) = delete;
    Program& operator=(const Program&) = delete;

    // Returns the program of this thread, or null.
    static Program* running() { return s_running; }
    static Program& current();

    // Dispatched twice when the program ends, so that writes which listeners request the first time are done the second
    // time.
    Signal<> signalEnding;

    // Returns the only T of this program, which the first call makes.
    template <class T> T& shared()
    {
        auto& object = _shared[typeid(T)];
        if (!object)
            object = std::make_shared<T>();
        return *static_cast<T*>(object.get());
    }

    Clock clock;
    Loop loop;
    Files files;

private:
    Program(Clock clock, Folder storage, Folder install);

    static thread_local Program* s_running;

    Program* _outer; // current again after this program's end
    std::unordered_map<std::type_index, std::shared_ptr<void>> _shared;
};

}
