// Measures the time to move 10,000 running tweens on by a frame.
#include "Bench.h"
#include "runtime/Loop.h"
#include "runtime/Tween.h"

using namespace runtime;

namespace {

// Does no more than store the values, so that the measure shows the cost of the tweens themselves.
struct Sprite : Object {
    double x() const { return _x; }
    double alpha() const { return _alpha; }
    void setX(double x) { _x = x; }
    void setAlpha(double alpha) { _alpha = alpha; }

private:
    double _x = 0;
    double _alpha = 0;
};

}

int main(int argc, char** argv)
{
    Bench(argc, argv).measure("tweens-10k", [] {
        Clock clock(0);
        Loop loop(clock);
        std::vector<Ref<Sprite>> sprites;
        for (int i = 0; i < 10'000; ++i) {
            sprites.push_back(make<Sprite>());
            // An hour is far longer than the measure, so no tween ends and each frame moves all of
            // them.
            tween(*sprites.back(), 1h).to(X, 100).to(ALPHA, 1);
        }
        // The ticker gets the time since the start, not a step: 16, 32 and so on up to 4800 ms.
        double frame = 0;
        return Bench::median(300, [&] { loop.ticker().tick(Millis(frame += 16)); });
    });
}
