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
    // What ended by that may have asked for a write, too.
    signalEnding.dispatch();
    _kept.clear();
    s_running = _outer;
}

Program& Program::current()
{
    if (!s_running)
        throw std::logic_error("This thread runs no program.");
    return *s_running;
}

}
