#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/Image.h"
#include "ui/Text.h"

namespace game {

// The score in a box, or "vs" until the match has ended.
class VMatchScore : public Container {
public:
    static constexpr double WIDTH = 60;

    // Shows how the match stands now; call this again when it changes. Null shows "vs".
    void setMatch(const Ref<Match>& match);

protected:
    void construct() override;
    // Shows the score on the badge of that colour, such as "green", or on the plain one.
    void show(const std::string& score, const std::string& color = {});
    void showPending();

    Image* _background = nullptr;
    Text* _score = nullptr;

private:
    void setBackground(const std::string& color = {});
};

}
