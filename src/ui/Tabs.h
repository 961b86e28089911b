#pragma once

#include "ui/TabGroup.h"

namespace ui {

// Tabs of equal width that fill the view. Neighbours can have a separator between them.
class Tabs : public TabGroup {
public:
    // Where tabs meet, this many points of their ends are cut off, so that they look like one bar.
    explicit Tabs(unsigned overlap = 0)
        : _overlap(overlap)
    {
    }

    // The picture that is copied between the tabs when they are next laid out; null for none. Copies that exist
    // already keep their picture.
    Ref<Image> separator;

    // Also gives the view the height of this tab.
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
