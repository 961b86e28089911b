/*
 * Finds what a finger could hit by testing the middle of each shown part, not by trusting the
 * display tree. Hits that belong to the same button, row or named object are gathered into one
 * target, which gets a kind, a readable sign and one of its places. The signs go into recorded
 * lines, so they are built from class names, names and texts, which can be found again in another
 * run.
 */
#include "Target.h"

#include "framework/view/VMiniGameTutorial.h"
#include "ui/InfiniteContainer.h"
#include "ui/Text.h"

#include <algorithm>

using namespace runtime;

constexpr double WIDE = 0.3; // part of the window that a wide thing covers

DisplayObject* touched(Window& window, Point place)
{
    // The overlay lies above the stage, so it is asked first. The result may be the stage itself,
    // which find() leaves out.
    DisplayObject* const above = window.overlay().hitTest(place);
    return above ? above : window.stage().hitTest(place);
}

static bool isWanted(const DisplayObject& object)
{
    return object.handCursor() || dynamic_cast<const ui::InfiniteContainerItem*>(&object);
}

static DisplayObject& whole(DisplayObject& part)
{
    // Climbs from the part that was hit to the nearest button, row or named object, so the label
    // and the background of a button count as one thing.
    for (DisplayObject* at = &part; at; at = at->parent())
        if (isWanted(*at) || !at->name().empty())
            return *at;
    return part;
}

static std::string textIn(const DisplayObject& object)
{
    if (const auto* const box = dynamic_cast<const TextBox*>(&object))
        return box->text();
    if (const auto* const group = dynamic_cast<const Group*>(&object))
        for (const auto& child : group->children())
            if (child->visible())
                if (auto text = textIn(*child); !text.empty())
                    return text;
    return {};
}

static std::string named(const DisplayObject& object)
{
    return Walk::className(object) + (object.name().empty() ? "" : "@" + object.name());
}

static std::string signOf(const DisplayObject& object)
{
    std::string sign = named(object);
    // Only the nearest named object or view is put in front, which keeps signs short and stable
    // when containers in between change.
    for (const auto* above = object.parent(); above; above = above->parent())
        if (!above->name().empty() || Walk::className(*above).starts_with("V")) {
            sign = named(*above) + "/" + sign;
            break;
        }
    std::string text = textIn(object).substr(0, 24);
    // Quotes and backslashes would upset the quoted word in a "touch" line.
    std::ranges::replace_if(text, [](char letter) { return letter == '\n' || letter == '"' || letter == '\\'; }, ' ');
    // Cutting at 24 bytes can split a UTF-8 letter. The loop drops all non-ASCII bytes at the end,
    // so a text of nothing else leaves the sign without a text.
    while (!text.empty() && (text.back() & 0x80)) // no half letters
        text.pop_back();
    return text.empty() ? sign : sign + "|" + text;
}

std::string Target::signWithoutDigits() const
{
    std::string text = sign;
    std::ranges::replace_if(text, [](unsigned char letter) { return std::isdigit(letter); }, '#');
    return text;
}

static Target::Kind kindOf(const DisplayObject& object, Point window)
{
    // An invisible object inside the tutorial marks the place to touch. This is tested first, as
    // the object may be a button as well.
    const bool isUnseen = !(object.alpha() > 0);
    for (const auto* above = object.parent(); isUnseen && above; above = above->parent())
        if (dynamic_cast<const framework::VMiniGameTutorial*>(above))
            return Target::Shown;
    if (isWanted(object))
        return Target::Wanted;
    // On a stage of 960 by 640, a thing is wide above 184320 square units, such as 640 by 300.
    const Rectangle area = object.getBounds(*object.stage());
    return area.width * area.height > window.x * window.y * WIDE ? Target::Wide : Target::Plain;
}

// Returns each thing once, with a place where one of its parts shows.
std::vector<Target> Target::find(Walk& walk, Dice& dice)
{
    Window& window = walk.window();
    const Point size = window.stage().size();
    std::vector<std::pair<DisplayObject*, std::vector<Point>>> found;
    for (const DisplayObject* const part : walk.shown()) {
        // Cut to the stage, so a thing that is partly outside is tried in the middle of what can
        // be seen.
        const Rectangle area = part->getBounds(*part->stage()).cutTo({ 0, 0, size.x, size.y });
        const Point middle { std::round(area.x + area.width / 2), std::round(area.y + area.height / 2) };
        DisplayObject* const hit = touched(window, middle);
        if (!hit || hit == &window.stage())
            continue;
        DisplayObject& thing = whole(*hit);
        // Kept in the order of display rather than sorted by address, since addresses differ
        // between runs and the same dice would then choose other things.
        auto known = std::ranges::find(found, &thing, [](const auto& each) { return each.first; });
        if (known == found.end())
            known = found.insert(known, { &thing, {} });
        known->second.push_back(middle);
    }
    std::vector<Target> targets;
    for (const auto& [thing, places] : found) {
        const Kind kind = kindOf(*thing, size);
        targets.push_back({ kind, kind == Shown ? "VTutorial/here" : signOf(*thing), dice.oneOf(places) });
    }
    return targets;
}
