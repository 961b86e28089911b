#pragma once

#include "game/building/Road.h"
#include "ui/Image.h"

namespace game {

// Drives from one road into the next in a smooth line.
class Car {
public:
    // Of the way before and after a junction on which it changes roads.
    static constexpr double TRANSITION_DISTANCE = 30;

    Car(std::string kind, double most, Road* destination, Ref<Image> picture)
        : color(std::move(kind))
        , speedMax(most)
        , dest(destination)
        , sprite(std::move(picture))
    {
    }

    std::string color; // its kind
    double speed = 0; // pixels a second
    double speedMax;
    Road* road = nullptr;
    Road* nextRoad = nullptr; // chosen shortly before the junction
    // Of the road, in its own direction. It passes 1 while the car enters the next one.
    double progress = 0;
    bool reverse = false;
    Road* dest; // null without a destination
    double stopTime = 0; // frames without a move
    Ref<Image> sprite;

    // In the middle of the road.
    Point point() const { return _point; }
    double angle() const { return _angle; }
    double remaining() const { return (1 - progress) * road->length; }
    bool reverseOnNext() const { return road->reverseOn(*nextRoad, reverse); }

    void enter(Road& entered, bool backwards, double at);
    void leave();
    void changeRoad();
    // Finds its place anew, and shows it at the right side of the road.
    void follow();

private:
    Road::Place position() const;
    bool visible() const;
    void turnTo(double heading);

    Point _point;
    double _angle = 0;
    bool _up = false;
};

}
