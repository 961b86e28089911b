#pragma once

#include "core/Forward.h"
#include "runtime/Files.h"

#include <memory>
#include <typeindex>
#include <unordered_map>

namespace core {

// Outlives every root that a reboot makes. It owns time, the loop with its promise queue, the files with the writes
// under way, and whatever one root leaves to the next.
class Program {
public:
    Program(Folder storage, Folder install)
        : Program(Clock(), std::move(storage), std::move(install))
    {
    }
    // With a clock that starts at a date, in milliseconds since 1970, and is moved by hand.
    Program(double date, Folder storage, Folder install)
        : Program(Clock(date), std::move(storage), std::move(install))
    {
    }
    ~Program();
    Program(const Program&) = delete;
    Program& operator=(const Program&) = delete;

    // The one of this thread; null when there is none.
    static Program* running() { return s_running; }
    static Program& current();

    // The last moment to ask for a write.
    Signal<> signalEnding;

    // The one T of this program, made when it is first asked for.
    template <class T> T& kept()
    {
        auto& kept = _kept[typeid(T)];
        if (!kept)
            kept = std::make_shared<T>();
        return *static_cast<T*>(kept.get());
    }

    Clock clock;
    Loop loop;
    Files files;

private:
    Program(Clock clock, Folder storage, Folder install);

    static thread_local Program* s_running;

    Program* _outer;
    std::unordered_map<std::type_index, std::shared_ptr<void>> _kept;
};

}
