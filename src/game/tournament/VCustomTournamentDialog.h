#pragma once

#include "game/view/VDialog.h"
#include "ui/Input.h"
#include "ui/SelectOf.h"

namespace game {

// A dialog to join a private tournament by its code, or to create one.
class VCustomTournamentDialog : public VDialog {
public:
    struct Data {
        IfGiven<std::vector<int>> maxTeams {}; // choices of the number of clubs; the second is selected first
        IfGiven<std::vector<double>> waitTimes {}; // choices of the time until the start, in milliseconds
        IfGiven<int> creationPrice {}; // in premium currency; 0 if left out, even after another price

        // The dialog stays open after success, unless these close it.
        IfGiven<Fn<std::optional<Promise<>>(const std::string& code)>> joinFn {};
        IfGiven<Fn<std::optional<Promise<>>(int maxTeams, double waitTime)>> createFn {};
    };

    void init() override;
    void setup(const Data& data);
    void cleanup() override;
    void focus() override { _code->focus(); }

protected:
    void layOut(Room inner) override;

private:
    void initJoining();
    void initCreation();
    void checkCode();
    Promise<> join();
    Promise<> create();

    std::vector<int> _maxTeams;
    std::vector<double> _waitTimes;
    Fn<std::optional<Promise<>>(const std::string& code)> _joinFn;
    Fn<std::optional<Promise<>>(int maxTeams, double waitTime)> _createFn;

    Ref<Image> _divider;
    Ref<Image> _picture;
    Ref<Text> _codeLabel;
    Ref<Input> _code;
    Ref<Button> _join;
    Ref<Text> _description;
    Ref<Text> _sizeLabel;
    Ref<SelectOf<std::string>> _size;
    Ref<Text> _timeLabel;
    Ref<SelectOf<std::string>> _time;
    Ref<Button> _create;
};

}
