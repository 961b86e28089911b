#pragma once

#include "game/Forward.h"
#include "ui/Given.h"
#include "ui/Input.h"

namespace game {

// The manager's bid at an auction: he types it, or raises it with buttons.
class VBid : public Container {
public:
    struct Data {
        double value = 0; // the highest bid
        double valueMax = NAN; // that the manager's club has made already, and pays only once
        double funds = 0;
        double relativeTime = 0; // to the end, in milliseconds
        bool enabled = true;
        // To begin with. While the manager types, it waits for him.
        Given<double> price {};
    };
    using Bid = Fn<std::optional<Promise<>>(double price)>;

    // The picture is that of what he pays with. Each step is ten times the one before.
    VBid(std::string icon, double smallestStep);

    Bid bidFn;
    void setup(const Data& data);
    // What he can pay from now on.
    void setFunds(double funds);
    void cleanup() override;
    void setW(double w) override;

    // It stays; the same again leaves a refusal that shows.
    void setNotice(const std::string& text);
    // Another club bids more. This notice goes by itself.
    void showRefusal() { showBriefly("auction.notice.insufficient"); }

protected:
    void construct() override;

private:
    void addStep(double step);
    void want(double price);
    void setPrice(double price);
    void setOpen(bool open);
    void showNotice(const std::string& text);
    void showBriefly(const char* key);

    std::string _icon;
    double _smallestStep;
    double _price = 0;
    double _min = 0;
    double _max = 0;
    double _paid = 0; // for his club's last bid
    std::string _standing; // notice
    bool _open = false; // the auction
    Handle _onEnd;
    Handle _onRead;

    Ref<Text> _title;
    Ref<Input> _input;
    Ref<Container> _steps;
    Ref<Button> _bid;
    Ref<Text> _notice;
};

}
