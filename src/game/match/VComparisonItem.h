#pragma once

#include "game/Forward.h"
#include "ui/ListOf.h"
#include "ui/ProgressBar.h"

namespace game {

struct ComparedFigure {
    std::string text; // title of the figure
    double dom;
    double ext;
    // Texts that are shown instead of the numbers; empty to show the numbers.
    std::string domText = {};
    std::string extText = {};
};

// A row that compares a figure of both sides, with a bar that shows their shares.
class VComparisonItem : public RowOf<Boxed<ComparedFigure>> {
public:
    using Figure = ComparedFigure;

    void setW(double w) override;
    void setH(double h) override;

    // Returns the part of the bar that the home side gets. Each side gets at least a small one, so that both are seen.
    static double shareOf(const Figure& figure);

protected:
    void construct() override;
    void show(const Ref<Boxed<Figure>>& item) override;

private:
    ProgressBar* _bar = nullptr;
    Ref<Text> _home;
    Ref<Text> _away;
};

}
