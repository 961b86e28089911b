#pragma once

#include "game/Forward.h"
#include "ui/Given.h"
#include "ui/Input.h"

namespace game {

// The manager's bid at an auction: he types it, or raises it with buttons.
class VBid : public Container {
public:
    struct Data {
        Ref<Offer> offer;
        Ref<Team> team; // that pays: what its last bid holds only once
        bool enabled = true;
        // To begin with. While the manager types, it waits for him.
        Given<double> price {};
    };
    using Bid = Fn<std::optional<Promise<>>(double price)>;

    // The currency is what he pays with, as the club names it. Each step is ten times the one before.
    VBid(std::string currency, double smallestStep);

    Bid bidFn;
    void setup(const Data& data);
    void cleanup() override;
    void setW(double w) override;

    // It stays; the same again leaves a refusal that shows.
    void setNotice(const std::string& text);

protected:
    void construct() override;

private:
    void addStep(double step);
    void want(double price);
    void setPrice(double price);
    void setOpen(bool open);
    void showNotice(const std::string& text);
    // It goes by itself.
    void showBriefly(const char* key);

    std::string _currency;
    double _smallestStep;
    double _price = 0;
    double _min = 0;
    double _max = 0;
    std::string _standing; // notice
    bool _open = false; // the auction
    Handle _onMoney;
    Handle _onBid;
    Handle _onEnd;
    Handle _onRead;

    Ref<Text> _title;
    Ref<Input> _input;
    Ref<Container> _steps;
    Ref<Button> _bid;
    Ref<Text> _notice;
};

}
