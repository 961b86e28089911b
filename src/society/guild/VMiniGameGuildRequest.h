#pragma once

#include "core/Deferred.h"
#include "core/Spacing.h"
#include "framework/view/VMiniGameRow.h"
#include "society/guild/MiniGameGuildMember.h"
#include "ui/IconLabel.h"
#include "ui/ListOf.h"

namespace society {

// A row with a manager who asks to join the guild, and buttons to accept or reject.
class VMiniGameGuildRequest : public RowOf<MiniGameGuildMember, VMiniGameRow<InfiniteContainerItem>> {
public:
    // The button waits for the promise, if there is one.
    using Answer = Fn<std::optional<Promise<>>(const Ref<MiniGameGuildMember>& member)>;

    Answer acceptFn;
    Answer rejectFn;
    Spacing spacing;

    // The theme adds all five parts, once each, before the row gets its size.
    void addBackground(Ref<DisplayObject> background) { _background = put(std::move(background)); }
    void addLabel(Ref<Text> label) { _label = put(std::move(label)); }
    void addPoints(Ref<IconLabel> points) { _points = put(std::move(points)); }
    void addAccept(Ref<Button> button) { addAnswer(_accept, std::move(button), &VMiniGameGuildRequest::acceptFn); }
    void addReject(Ref<Button> button) { addAnswer(_reject, std::move(button), &VMiniGameGuildRequest::rejectFn); }

protected:
    void show(const Ref<MiniGameGuildMember>& member) override;
    void layOut() override;

private:
    void addAnswer(Ref<Button>& place, Ref<Button> button, Answer VMiniGameGuildRequest::* answer);

    Ref<MiniGameGuildMember> _member;
    Ref<DisplayObject> _background;
    Ref<Text> _label;
    Ref<IconLabel> _points;
    Ref<Button> _accept;
    Ref<Button> _reject;
};

}
