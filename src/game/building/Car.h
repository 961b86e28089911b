#pragma once

#include "game/building/Road.h"
#include "ui/Image.h"

namespace game {

// A car on the map. It drives from one road into the next in a smooth line.
class Car {
public:
    // Length of the way before and after a junction on which a car changes roads.
    static constexpr double TRANSITION_DISTANCE = 30;

    Car(std::string kind, double most, Road* destination, Ref<Image> picture)
        : color(std::move(kind))
        , speedMax(most)
        , dest(destination)
        , sprite(std::move(picture))
    {
    }

    std::string color; // part of the name of its pictures
    double speed = 0; // pixels a second
    double speedMax;
    Road* road = nullptr;
    Road* nextRoad = nullptr; // chosen shortly before the junction
    // How much of the road the car has driven, from 0 to 1. Larger than 1 while it enters the next road.
    double progress = 0;
    bool reverse = false; // whether the car drives towards the start of the road
    Road* dest; // road that the car drives to; null if it drives about
    double stopTime = 0; // how long the car has been blocked, in frames of 1/60 second
    Ref<Image> sprite;

    // The position in the middle of the road, not at its right side.
    Point point() const { return _point; }
    double angle() const { return _angle; } // direction of the car, in radians
    // Pixels to the end of the road; negative while the car enters the next one.
    double remaining() const { return (1 - progress) * road->length; }
    // Returns whether the car will drive towards the start of the next road.
    bool reverseOnNext() const { return road->reverseOn(*nextRoad, reverse); }

    void enter(Road& entered, bool backwards, double at); // `at` is the progress on that road
    void leave();
    void changeRoad(); // to nextRoad
    // Updates point(), angle() and the picture, which is on the right side of the road.
    void updatePicture();

private:
    Road::Place position() const;
    bool visible() const; // false before the car moves and where the road hides cars
    void turnTo(double heading);

    Point _point;
    double _angle = 0;
    bool _up = false; // whether the picture shows the car driving up the screen
};

}
