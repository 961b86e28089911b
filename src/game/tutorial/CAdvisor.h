#pragma once

#include "game/CController.h"

#include <vector>

namespace game {

// Tells the manager on the map what is most useful now, and shows him how to do it.
class CAdvisor : public CController {
public:
    explicit CAdvisor(CMain& root);
    ~CAdvisor() override;

    void init();
    // Looks what to tell, once for many calls.
    void check();

private:
    struct Advice;

    std::vector<Advice> createAdvices();
    Promise<> checkNow();
    void showAdvice(Advice& advice);
    void hideAdvice();
    // Where the club can build that; first how to get a plot when none is free.
    void showPlotFor(void (CTutorial::*build)());

    bool hasFreeBuilder() const;
    bool canPay(double price) const;
    bool canUnlockSlot() const;
    // Whether that many buildings of a type are allowed, and the last one is still missing.
    bool canBuild(const std::string& typeName, int number, bool payable) const;
    // Whether the lowest one can grow.
    bool canUpgrade(const std::string& typeName, bool payable) const;
    // A few that have never grown.
    bool areNew(const std::string& typeName) const;
    // A finished building with a screen of its own.
    bool canOpen(const std::string& typeName) const;
    bool canChangeSalaries() const;
    // Neither tired nor about to play.
    bool canTrain() const;
    bool isDone(const std::string& step) const;

    std::vector<Advice> _advices; // the most important first
    Ref<Match> _nextMatch;
    const Advice* _shown = nullptr;
    Handle _check;
    Handle _later;
};

}
