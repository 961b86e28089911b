#pragma once

#include "Comparison.h"
#include "Neighbour.h"
#include "Target.h"
#include "Troubles.h"

// Plays the game at random, a line at a time. Beside the commands of every walk there are:
//   server seed city | language fr            what a new club starts with; the language of the device; before boot
//   touch 20,40 "VShop/Button|Buy"            touches the thing with that sign nearest to the point; twice with
//   "double" do swap 3 5 | open shop                   see Decisions.h trouble down | neighbour match 3          see
//   Troubles.h and Neighbour.h sleep 3600s | away 5s                     the device sleeps; the manager uses another
//   program quit 60s | kill 60s | change 60s          ends the game, or the system ends it; starts it again that much
//   later,
//                                             or on another device
//   again squad                               does a screen show the same after another start?
//   context                                   the graphics chip loses all its data
//   check                                     all troubles end: does the manager get home to the same club?
class Player {
public:
    struct Habits {
        bool meetsTrouble = true;
        double decides = 15; // how many of a hundred lines call the game directly, not through its screens
    };

    Player(std::uint64_t seed, const Habits& habits, const Device::Meeting& meeting, Report& report);

    void play(int steps);
    void perform(const std::string& line);

private:
    using Command = void (Player::*)(const Walk::Words& words);
    static const std::map<std::string, Command, std::less<>> COMMANDS;

    std::string choose();
    std::string chooseTouch();
    std::string chooseText();
    std::string choosePlace();
    std::string chooseDecision();

    void boot(const Walk::Words& words);
    void touch(const Walk::Words& words);
    void decide(const Walk::Words& words);
    void open(const Walk::Words& words);
    void trouble(const Walk::Words& words);
    void meet(const Walk::Words& words);
    void wait(const Walk::Words& words);
    void sleep(const Walk::Words& words);
    void leave(const Walk::Words& words);
    void quit(const Walk::Words& words);
    void kill(const Walk::Words& words);
    void change(const Walk::Words& words);
    void resize(const Walk::Words& words);
    void openAgain(const Walk::Words& words);
    void context(const Walk::Words& words);
    void language(const Walk::Words& words);
    void server(const Walk::Words& words);
    void check(const Walk::Words& words);

    // Looks for mistakes in all texts on the screen.
    void read();
    std::set<std::string> textsOf(const std::string& screen);
    // False if no way leads there.
    bool becomeReady();
    bool goHome();
    bool isHome();
    void look(const std::string& name);

    Dice _dice;
    const Habits _habits;
    Report& _report;
    Device _device;
    Troubles _troubles { _device };
    Neighbour _neighbour { _device };
    Comparison _comparison { _device, _report };
    std::map<std::string, int> _touched; // how often, by Target::likes()
    std::set<std::string> _misread;
    bool _isWriting = false; // into the field that was just touched
    bool _isTroubled = false; // a trouble has happened since the last check
    bool _isCaught = false; // a trouble was just caused for the next decision
    bool _isBehind = false; // days have passed, or somebody decided elsewhere, which only shows with the next data
};
