#pragma once

#include "game/Forward.h"
#include "ui/Container.h"

namespace game {

class VFirework;

// The score between the two shirts, with a medal on the winner's. A win of the manager's club is celebrated once.
class VMatchResult : public Container {
public:
    // Null clears the result. Only after that, another win is celebrated.
    void setMatch(const Ref<Match>& match);

protected:
    void construct() override;

private:
    Image& addShirt(const char* name, double edge); // the edge of the view that it touches
    void celebrate();

    VMatchScore* _score = nullptr;
    Image* _home = nullptr;
    Image* _away = nullptr;
    Image* _medal = nullptr;
    Text* _outcome = nullptr;
    std::vector<VFirework*> _fireworks;
    bool _celebrated = false;
};

}
