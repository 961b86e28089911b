#pragma once

#include "game/Forward.h"
#include "ui/Container.h"

namespace game {

class VFirework;

// The score between the shirts, with a medal for who won. The manager's own win is celebrated, once.
class VMatchResult : public Container {
public:
    // Null for a match that is not known.
    void setMatch(const Ref<Match>& match);

protected:
    void construct() override;

private:
    Image& addShirt(const char* name, double x);
    void celebrate();

    VMatchScore* _score = nullptr;
    Image* _home = nullptr;
    Image* _away = nullptr;
    Image* _medal = nullptr;
    Text* _word = nullptr;
    std::vector<VFirework*> _fireworks;
    bool _celebrated = false;
};

}
