#include "core/Program.h"

#include <stdexcept>

namespace core {

thread_local Program* Program::s_running = nullptr;

Program::Program(Clock time, Folder storage, Folder install)
    : clock(time)
    , loop(clock)
    , files(std::move(storage), std::move(install))
    , _outer(s_running)
{
    s_running = this;
}

Program::~Program()
{
    signalEnding.dispatch();
    // Listeners may have requested writes, which wait for the signal, too.
    signalEnding.dispatch();
    // One by one, since an object that ends may still use others, such as the log.
    while (!_shared.empty())
        _shared.extract(_shared.begin());
    s_running = _outer;
}

Program& Program::current()
{
    if (!s_running)
        throw std::logic_error("This thread runs no program.");
    return *s_running;
}

}
