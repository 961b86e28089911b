/*
 * Declares a list row that pairs a would-be member with two answers, which the row's owner
 * supplies as callbacks.
 */
#pragma once

#include "core/Deferred.h"
#include "core/Spacing.h"
#include "framework/guild/MiniGameGuildMember.h"
#include "ui/Button.h"
#include "ui/InfiniteContainer.h"

namespace framework {

// A player who would like to join, with the answers that he can get.
class VMiniGameGuildRequest : public InfiniteContainerItem {
public:
    using Answer = Fn<std::optional<Promise<>>(const Ref<MiniGameGuildMember>& member)>;

    // Receives the member shown at the time of the tap. Its promise, if it returns one, becomes
    // the result of the click.
    Answer acceptFn;
    Answer rejectFn;
    Spacing spacing;

    void addBackground(Ref<DisplayObject> background);
    void addLabel(Ref<Text> label);
    void addPoints(Ref<IconLabel> points);
    void addAccept(Ref<Button> button);
    void addReject(Ref<Button> button);

    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void setH(double h) override;

private:
    // `answer` tells which of the two callbacks the button calls.
    void addAnswer(const Ref<Button>& button, Answer VMiniGameGuildRequest::*answer);
    void layOut();

    // Null after an item of another type.
    Ref<MiniGameGuildMember> _member;
    Ref<DisplayObject> _background;
    Ref<Text> _label;
    Ref<IconLabel> _points;
    Ref<Button> _accept;
    Ref<Button> _reject;
};

}
