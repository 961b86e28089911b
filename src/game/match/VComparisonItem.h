#pragma once

#include "game/Forward.h"
#include "ui/InfiniteContainer.h"
#include "ui/ProgressBar.h"

namespace game {

// A figure of both sides, with the share of each.
class VComparisonItem : public InfiniteContainerItem {
public:
    struct Figure {
        std::string text;
        double dom;
        double ext;
        // Instead of the numbers.
        std::string domText = {};
        std::string extText = {};
    };

    // A boxed Figure.
    void setData(Ref<Object> item) override;
    void setW(double w) override;

    static double shareOf(const Figure& figure);

protected:
    void construct() override;

private:
    ProgressBar* _bar = nullptr;
    Ref<Text> _home;
    Ref<Text> _away;
};

}
