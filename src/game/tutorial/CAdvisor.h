#pragma once

#include "game/CController.h"

#include <vector>

namespace game {

// Shows the most useful advice on the map. When the manager accepts it, a tutorial step demonstrates it, or the screen
// for it opens.
class CAdvisor : public CController {
public:
    explicit CAdvisor(CMain& root);
    ~CAdvisor() override;

    void init();
    // Updates the advice soon. Several calls in a row count as one.
    void check();

private:
    struct Advice;

    std::vector<Advice> createAdvices();
    Promise<> checkNow();
    void showAdvice(Advice& advice);
    void hideAdvice();
    // Starts the step that builds, or the one that unlocks a plot if none is free.
    void showPlotFor(void (CTutorial::*build)());

    bool hasFreeBuilder() const;
    bool canPay(double price) const;
    // Returns whether there is something to build on a new plot, whatever the plot costs.
    bool canUnlockSlot() const;
    // Returns whether the club may build the building with this number of its type, from 1, and hasn't yet. With
    // `payable`, it must also have the money.
    bool canBuild(const std::string& typeName, int number, bool payable) const;
    // Returns whether the lowest building of the type can be upgraded. With `payable`, the club must also have the
    // money.
    bool canUpgrade(const std::string& typeName, bool payable) const;
    // Returns whether the club has only a few buildings of the type, none of them upgraded.
    bool areFewAndLow(const std::string& typeName) const;
    // Returns whether the club has a finished building of the type that opens a screen.
    bool canOpen(const std::string& typeName) const;
    // Returns whether the finances can be opened, and the last change of salaries is long enough ago.
    bool canChangeSalaries() const;
    // Returns whether the team is rested, isn't training and has no match soon.
    bool canTrain() const;
    bool isDone(const std::string& step) const;
    bool isMapIdle() const; // whether the map shows without a page, a dialog, a lesson or the chat above it

    std::vector<Advice> _advices; // most important first
    Ref<Match> _nextMatch;
    const Advice* _shown = nullptr;
    Handle _check;
    Handle _later; // checks again after a while, as long as all builders or the manager are busy
};

}
