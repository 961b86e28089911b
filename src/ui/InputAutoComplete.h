#pragma once

#include "core/Promise.h"
#include "core/Spacing.h"
#include "ui/InfiniteContainer.h"
#include "ui/Input.h"
#include "ui/NextTap.h"

namespace ui {

// Suggests items that match the text of an input, in a list that opens below the input. Choosing one closes the list,
// but leaves the text as it is. The list sets its size each time it opens.
class InputAutoComplete : public BackedContainer {
public:
    // Returns a label provider that reads a text member of items of class T.
    template <class T> static LabelProvider labelBy(std::string T::* text)
    {
        return [text](const Ref<Object>& item) { return static_cast<const T&>(*item).*text; };
    }
    // Suggests the items whose member `text` contains the typed text.
    template <class T> void offer(const std::vector<Ref<T>>& items, std::string T::* text)
    {
        itemSearchFormat = labelBy(text);
        setItems(Items(items.begin(), items.end()));
    }
    template <class T> void onSelected(Scope& scope, Fn<void(const Ref<T>& item)> select)
    {
        signalSelected.listen(scope, [select](const Ref<Object>& item) { select(Ref<T>::of(item)); });
    }

    using Items = InfiniteContainer::Items;
    using Find = std::function<Promise<Items>(const std::string& text)>;

    // Suggests the items that contain the typed text, regardless of case.
    void setItems(Items items);
    // Suggests the items that the function returns for the typed text.
    void setItems(Find find) { _find = std::move(find); }

    Signal<Ref<Object>> signalSelected;
    // The padding around the list.
    Spacing spacing;
    // Returns the text by which setItems(Items) searches an item. Without a function, items are boxed texts. The rows
    // of the list have label providers of their own.
    Fn<std::string(const Ref<Object>& item)> itemSearchFormat;

    void addList(Ref<InfiniteContainer> list); // called once, by the theme
    // Suggests items for this input. Call it only once. The list opens in the given parent, or else in that of the
    // input.
    void attachTo(Input& input, Group* parent = nullptr);
    void hide();

    void setW(double w) override;
    void setH(double h) override;

protected:
    void onDispose() override;

private:
    Items matching(const Items& items, const std::string& text) const;
    void suggest();
    void show();

    Find _find;
    Ref<InfiniteContainer> _list;
    Ref<Input> _input;
    WeakRef<Group> _givenParent; // null to use the parent of the input
    Ref<NextTap> _nextTap;
    int _asked = 0; // number of the last search; answers to earlier ones are ignored
};

}
