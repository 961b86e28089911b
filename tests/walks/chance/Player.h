#pragma once

#include "Comparison.h"
#include "Neighbour.h"
#include "Target.h"
#include "Troubles.h"

#include <functional>
#include <map>
#include <string>

// Plays the game at random, by one command after the other. Besides the commands of every walk there are:
//   server seed city                see ServerCommand.h
//   language fr                     before boot: sets the language of the device
//   touch 20,40 "VShop/Button|Buy"  touches the point, or the thing with that sign if it stands elsewhere by now; twice
//                                   with a third word
//   do swap 3 5 | open shop         see Decisions.h
//   trouble down                    see Troubles.h
//   neighbour match 3               see Neighbour.h
//   sleep 3600s                     the device sleeps
//   away 5s                         the manager uses another program
//   quit 60s | kill 60s             the manager or the system ends the game, which starts again that much later
//   change 60s                      the manager quits, and that much later plays on his other device
//   again squad                     starts the game again, and reports if that screen then shows something else
//   context                         the graphics chip loses all its data
//   check                           ends all troubles, and reports if the manager can't get back to his club, or if
//                                   game and server disagree about it
class Player {
public:
    struct Habits {
        bool meetsTrouble = true;
        double decides = 15; // how often he calls the game directly, against 60 for touches on its screens
    };

    Player(std::uint64_t seed, const Habits& habits, const Device::Meeting& meeting, Report& report);

    // Performs random commands until the report has that many steps.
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

    void checkTexts();
    // Opens a screen and returns its texts.
    std::set<std::string> textsOf(const std::string& screen);
    // Answers what the game asks until it can be played. Returns false if that never comes.
    bool becomeReady();
    // Closes all screens above the map, unless a lesson shows where to touch. Returns false if no way leads back.
    bool goHome();
    bool isHome();
    // Saves a picture and a list of what shows. Their names begin with the given one.
    void saveScreen(const std::string& name);

    Dice _dice;
    const Habits _habits;
    Report& _report;
    Device _device;
    Troubles _troubles { _device };
    Neighbour _neighbour { _device };
    Comparison _comparison { _device, _report };
    std::map<std::string, int> _touched; // how often, by Target::signWithoutDigits()
    std::set<std::string> _misread; // texts that were reported as mistakes
    bool _isWriting = false; // an input was just touched, so the next command types a text
    bool _isTroubled = false; // a trouble has happened since the last check
    bool _isCaught = false; // a trouble was caused just before the next decision
    bool _isBehind = false; // the server may have changed the club since the game loaded it
};
