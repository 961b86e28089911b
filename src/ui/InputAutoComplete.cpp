/*
 * Offers suggestions in a list below an input. Focus, or a change while the input has it, leads to
 * suggest(), which passes the text to _find and puts the answer into the list; show() then opens
 * the popup. A tap on an item closes it and sends signalSelected. The counter _asked ties each
 * answer to its question, so that late ones are dropped.
 */
#include "ui/InputAutoComplete.h"

#include "core/Deferred.h"
#include "runtime/Box.h"
#include "runtime/Text.h"

namespace ui {

constexpr double WIDTH = 500, HEIGHT = 500;

void InputAutoComplete::setItems(Items items)
{
    _find = [this, items = std::move(items)](const std::string& text) { return resolvedWith(matching(items, text)); };
}

void InputAutoComplete::onDispose()
{
    hide();
    Container::onDispose();
}

InputAutoComplete::Items InputAutoComplete::matching(const Items& items, const std::string& text) const
{
    const std::string typed = toLower(text);
    Items found;
    for (const auto& item : items) {
        const std::string searched = itemSearchFormat ? itemSearchFormat(item) : unboxed(item).toText();
        // Ignores case and matches anywhere in the text. While nothing is typed, every item
        // matches.
        if (toLower(searched).find(typed) != std::string::npos)
            found.push_back(item);
    }
    return found;
}

void InputAutoComplete::addList(Ref<InfiniteContainer> list)
{
    _list = put(std::move(list));
    _list->signalClick.listen(life(), [this] {
        const auto item = _list->selectedItem();
        // A tap that hits no item can leave nothing selected; the popup then stays open.
        if (!item)
            return;
        hide();
        signalSelected.dispatch(item);
    });
}

void InputAutoComplete::attachTo(Input& input, Group* parent)
{
    _input = input;
    _givenParent = parent;
    input.signalFocus.listen(life(), [this] { suggest(); });
    input.signalChange.listen(life(), [this] {
        if (_input->inputText.hasFocus())
            suggest();
    });
}

void InputAutoComplete::suggest()
{
    if (!_find)
        return;
    const auto answer = [this, asked = ++_asked, text = _input->text()](const Items& items) {
        // If "a" and then "ab" are asked for, the answer for "a" carries an older number and is
        // ignored, even if it comes last.
        if (asked != _asked || text != _input->text() || !_list)
            return;
        _list->setItems(items);
        if (!items.empty())
            show();
    };
    _find(_input->text()).then(life(), answer);
}

void InputAutoComplete::show()
{
    const auto given = _givenParent.lock();
    Group* const parent = given ? given.get() : _input->parent();
    if (!parent || !_input->stage())
        return;
    // show() runs again with each answer while the popup is open, so an existing tap listener is
    // kept.
    if (!_nextTap) {
        _nextTap = make<NextTap>(*_input->stage(), NextTap::objects({ this, _input }));
        _nextTap->promise().then(life(), [this] { hide(); });
    }
    resize(std::max(WIDTH, getWidth(*_input)), HEIGHT);
    parent->addChild(Ref(this));
    const Point corner { _input->x(), Spacing::below(_input.get()) };
    // The corner is in the coordinates of the input's parent and must go through the stage if the
    // popup has another parent.
    const Point at = _input->parent() == parent ? corner : parent->fromStage(_input->parent()->toStage(corner));
    setPosition(at);
}

void InputAutoComplete::hide()
{
    // Makes pending answers outdated, as they would open the popup again.
    ++_asked;
    // The member is emptied before dispose(), so a nested hide() would find nothing to dispose.
    if (const auto tap = std::exchange(_nextTap, nullptr))
        tap->dispose();
    removeFromParent();
}

void InputAutoComplete::setW(double w)
{
    BackedContainer::setW(w);
    if (!_list)
        return;
    _list->setX(spacing.paddingL);
    _list->setW(std::max(w - spacing.paddingH(), 0.0));
}

void InputAutoComplete::setH(double h)
{
    BackedContainer::setH(h);
    if (!_list)
        return;
    _list->setY(spacing.paddingT);
    _list->setH(std::max(h - spacing.paddingV(), 0.0));
}

}
