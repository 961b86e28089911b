// Plays the game at random for days, with troubles in between, and compares what the game shows with what its server
// has.
//
//     walk-chance --seed 7 --steps 2000 --world city       plays; the report lies in chance/7, see Report.h
//     walk-chance chance/7/steps.walk                      plays the same again; the file can be shortened by hand
//
//     --world village | city | champion | nation | veteran, or new for a first start
//     --language fr     --calm: without troubles     --decides 0: only by touch
//     --port 8140 | --at http://127.0.0.1:8140    plays with other programs: as their server, or at that server
#include "chance/Player.h"
#include "runtime/Numbers.h"

#include <iostream>
#include <random>

using namespace runtime;
namespace fs = std::filesystem;

static void replay(Player& player, const fs::path& file)
{
    std::ifstream lines(file);
    if (!lines)
        throw std::runtime_error("There is no walk " + file.string());
    for (std::string line; std::getline(lines, line);)
        player.perform(line);
}

int main(int count, char** arguments)
{
    std::map<std::string, std::string> options { { "--seed", std::to_string(std::random_device()()) },
        { "--steps", "1000" }, { "--world", "city" }, { "--language", "en" }, { "--decides", "15" }, { "--port", "0" },
        { "--at", "" } };
    Player::Habits habits;
    fs::path file;
    for (int at = 1; at < count; ++at) {
        const std::string word = arguments[at];
        if (word == "--calm")
            habits.meetsTrouble = false;
        else if (options.contains(word) && at + 1 < count)
            options[word] = arguments[++at];
        else
            file = fs::absolute(word);
    }
    habits.decides = parseFloat(options["--decides"]);
    const Device::Meeting meeting { toInt(parseFloat(options["--port"])), options["--at"] };
    habits.meetsTrouble &= meeting.address.empty(); // the troubles of the other program's server are enough
    const auto& seed = options["--seed"];
    const auto folder = fs::path("chance") / (file.empty() ? seed : file.stem().string());
    fs::create_directories(folder);
    fs::current_path(folder);

    Report report;
    {
        Player player(std::stoull(seed), habits, meeting, report);
        if (!file.empty()) {
            replay(player, file);
        } else {
            std::cout << "Seed " << seed << std::endl;
            if (options["--world"] != "new" && meeting.address.empty())
                player.perform("server seed " + options["--world"]);
            player.perform("language " + options["--language"]);
            player.perform("boot");
            if (meeting.port || !meeting.address.empty())
                player.perform("do join-guild 0 0"); // all join the same guild
            player.play(std::stoi(options["--steps"]));
        }
    }
    report.printSummary();
    return report.failures() ? 1 : 0;
}
