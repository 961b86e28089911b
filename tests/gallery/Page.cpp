/*
 * Keeps the register of pages and lays out groups of samples. A sample and its caption share a
 * cell, and setting the width of a group wraps the cells and derives its height.
 */
#include "Page.h"

#include "core/Spacing.h"

#include <map>
#include <string>

namespace gallery {

constexpr double GAP = 20, CAPTION_GAP = 4, TITLE = 36;

std::map<std::string, Page::Make>& Page::all()
{
    // Made on first use, so that Page objects in other files can register while the program
    // starts, in whatever order that happens.
    static std::map<std::string, Make> pages;
    return pages;
}

void Samples::construct()
{
    _label = label(_title);
    _label->setColor(GOLD);
    addChild(_label);
    _samples = make<Container>();
    _samples->setY(TITLE);
    addChild(_samples);
}

void Samples::place(const Ref<DisplayObject>& sample, const std::string& caption)
{
    auto& cell = _samples->Group::add<Container>();
    cell.addChild(sample);
    if (caption.empty())
        return;
    const auto text = label(caption, "font_white_small");
    text->setColor(SKY);
    cell.addChild(text);
}

void Samples::setW(double w)
{
    Container::setW(w);
    _samples->setW(w);
    for (const auto& cell : _samples->children()) {
        // The sample is child 0 and the caption, if there is one, child 1, as place() added them.
        // Captions move first because they change the height of the cells that are laid out next.
        const auto& parts = static_cast<Group&>(*cell).children();
        if (parts.size() > 1)
            parts[1]->setY(Spacing::below(parts[0].get(), CAPTION_GAP));
    }
    LayoutFloat lines(*_samples, GAP);
    lines.update();
    setH(TITLE + lines.childrenHeight());
}

Samples& Sheet::samples(const std::string& title)
{
    const auto samples = make<Samples>(title);
    addItem(samples);
    return *samples;
}

}
