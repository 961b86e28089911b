#pragma once

#include "ui/TabGroup.h"

namespace ui {

// Tabs of equal width that fill the view. Neighbours can overlap, and have a separator between them.
class Tabs : public TabGroup {
public:
    explicit Tabs(unsigned overlap = 0)
        : _overlap(overlap)
    {
    }

    // The picture that is copied between the tabs.
    Ref<Image> separator;

    void addTab(Ref<Button> tab) override;
    void setW(double w) override;
    void setH(double h) override;

private:
    void update();
    void place(std::size_t index, double x, double width);
    void separate(std::size_t index, double x);

    double _overlap;
    std::vector<Ref<Image>> _separators;
};

}
