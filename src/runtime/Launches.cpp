/*
 * Uses a file lock to find out which program came first, and a named pipe to bring it the
 * arguments of later ones. isFirst() either gets the lock and opens the pipe for reading, or
 * writes its arguments as a line of JSON and waits until they are read. The first program then
 * polls the pipe through listen().
 */
#include "runtime/Launches.h"

#include "runtime/DataError.h"
#include "runtime/Json.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/ioctl.h>
#include <sys/stat.h>
#include <system_error>
#include <thread>
#include <unistd.h>

namespace runtime {

constexpr Millis PATIENCE = 10s, PAUSE = 50ms;
constexpr Millis LOOK_AGAIN = 250ms;

Launches::Launches(const Folder& folder)
    : _path(folder.path() / "launches")
{
    std::filesystem::create_directories(folder.path());
    const auto lock = folder.path() / "running";
    // The lock belongs to the open file, so a program started from this one would keep it alive if
    // it inherited the file. O_CLOEXEC prevents that.
    _lock = open(lock.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, S_IRUSR | S_IWUSR);
    if (_lock < 0)
        throw std::system_error(errno, std::generic_category(), lock.string());
}

Launches::~Launches()
{
    for (const int file : { _pipe, _lock })
        if (file >= 0)
            close(file);
}

bool Launches::isFirst(const std::vector<std::string>& arguments)
{
    const auto end = std::chrono::steady_clock::now() + PATIENCE;
    int pipe = -1;
    bool isHeard = false;
    // Tries the lock again in each round, so if the running program ends without reading the pipe,
    // this one takes its place.
    while (!isHeard && flock(_lock, LOCK_EX | LOCK_NB) != 0) {
        if (std::chrono::steady_clock::now() > end)
            throw std::runtime_error(NO_ANSWER);
        if (pipe < 0)
            pipe = write(arguments);
        std::this_thread::sleep_for(PAUSE);
        int unread = 0;
        // An empty pipe means that the line was taken. The pipe stays open until then, so that its
        // fill can be asked for.
        isHeard = pipe >= 0 && ioctl(pipe, FIONREAD, &unread) == 0 && unread == 0;
    }
    // Comes before opening the pipe for reading. Once nobody has a pipe open, its unread text is
    // gone, so this program doesn't get its own line as a later launch.
    if (pipe >= 0)
        close(pipe);
    if (isHeard)
        return false;
    mkfifo(_path.c_str(), S_IRUSR | S_IWUSR); // fails if the pipe exists already
    // Some network folders have no pipes. There, this program doesn't hear of later launches.
    _pipe = open(_path.c_str(), O_RDONLY | O_NONBLOCK | O_CLOEXEC);
    return true;
}

// Writes one line for each launch. Fails while no program listens.
int Launches::write(const std::vector<std::string>& arguments) const
{
    const int pipe = open(_path.c_str(), O_WRONLY | O_NONBLOCK | O_CLOEXEC);
    if (pipe < 0)
        return pipe;
    auto list = Value::list();
    for (const auto& argument : arguments)
        list.push(argument);
    // JSON escapes line breaks within arguments, so a real one marks the end of a launch.
    const auto line = writeJson(list) + "\n";
    if (::write(pipe, line.data(), line.size()) == ssize_t(line.size()))
        return pipe;
    close(pipe);
    return -1;
}

std::string Launches::read() const
{
    std::string text;
    std::array<char, 4096> part {};
    // Stops at 0, when no writer is left, and at -1, when nothing has arrived or there is no pipe.
    for (ssize_t size = 0; (size = ::read(_pipe, part.data(), part.size())) > 0;)
        text.append(part.data(), std::size_t(size));
    return text;
}

// Returns nothing for an incomplete line.
static std::optional<std::vector<std::string>> argumentsIn(const std::string& line)
{
    try {
        const auto list = readJson(line);
        std::vector<std::string> arguments;
        for (const auto& argument : list.items())
            arguments.emplace_back(argument.text());
        return arguments;
    } catch (const DataError&) {
        return {};
    }
}

void Launches::listen(Scope& scope, Fn<void(const std::vector<std::string>&)> launched)
{
    Loop::current().after(scope, LOOK_AGAIN, [this, &scope, launched] {
        // Arranges the next look first, so that it stands even if a callback throws.
        listen(scope, launched);
        _heard += read();
        for (std::size_t end = 0; (end = _heard.find('\n')) != std::string::npos;) {
            const auto line = _heard.substr(0, end);
            // Removed before the callback runs, so that no line is reported twice.
            _heard.erase(0, end + 1);
            if (const auto arguments = argumentsIn(line))
                launched(*arguments);
        }
    });
}

}
