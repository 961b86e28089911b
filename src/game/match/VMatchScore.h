#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/Image.h"
#include "ui/Text.h"

namespace game {

// The score in a box, or what stands there until there is one.
class VMatchScore : public Container {
public:
    static constexpr double WIDTH = 60;

    // Null for a match that is not known.
    void setMatch(const Ref<Match>& match);

protected:
    void construct() override;
    // On one of the badges in many colours; none for the plain one.
    void show(const std::string& score, const std::string& color = {});
    void showPending();

    Image* _background = nullptr;
    Text* _score = nullptr;

private:
    void setBackground(const std::string& color = {});
};

}
