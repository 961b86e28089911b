/*
 * Describes the numbers that a tween can change, as pairs of functions that read and write them on
 * an object. The functions take any type, and a constant fits each class that has the getter and
 * setter it names; others fail to compile where it is used. Values are written as doubles, and the
 * setter functions for colours and flags convert them back.
 */
#pragma once

#include <cstdint>

namespace runtime {

// How a tween finds the values between both ends: evenly, for each channel of a colour, or not at all, so that the
// value changes at the end.
enum class Mix : std::uint8_t { Number, Color, Flag };

// Tweens a number of any class that has these functions.
template <class Read, class Write> struct Property {
    Read read;
    Write write;
    Mix mix = Mix::Number;
};
// These deduce the types of the lambdas, which can't be written out. Without a third argument, the
// mix stays Number.
template <class Read, class Write> Property(Read, Write) -> Property<Read, Write>;
template <class Read, class Write> Property(Read, Write, Mix) -> Property<Read, Write>;

inline constexpr Property X { [](auto& of) { return of.x(); }, [](auto& of, double x) { of.setX(x); } };
inline constexpr Property Y { [](auto& of) { return of.y(); }, [](auto& of, double y) { of.setY(y); } };
inline constexpr Property PIVOT_X { [](auto& of) { return of.pivotX(); }, [](auto& of, double x) { of.setPivotX(x); } };
inline constexpr Property PIVOT_Y { [](auto& of) { return of.pivotY(); }, [](auto& of, double y) { of.setPivotY(y); } };
inline constexpr Property SCALE_X { [](auto& of) { return of.scaleX(); }, [](auto& of, double s) { of.setScaleX(s); } };
inline constexpr Property SCALE_Y { [](auto& of) { return of.scaleY(); }, [](auto& of, double s) { of.setScaleY(s); } };
// Needs scale() and setScale() on the object itself; it doesn't combine SCALE_X and SCALE_Y.
inline constexpr Property SCALE { [](auto& of) { return of.scale(); }, [](auto& of, double s) { of.setScale(s); } };
inline constexpr Property ROTATION { [](auto& of) { return of.rotation(); },
    [](auto& of, double radians) { of.setRotation(radians); } };
inline constexpr Property ALPHA { [](auto& of) { return of.alpha(); }, [](auto& of, double a) { of.setAlpha(a); } };
inline constexpr Property WIDTH { [](auto& of) { return of.width(); }, [](auto& of, double w) { of.setWidth(w); } };
inline constexpr Property HEIGHT { [](auto& of) { return of.height(); }, [](auto& of, double h) { of.setHeight(h); } };
inline constexpr Property PROGRESS { [](auto& of) { return of.progress(); },
    [](auto& of, double p) { of.setProgress(p); } };
// A double holds every 32-bit colour exactly. The cast drops fractions and needs a value from 0 to
// 0xFFFFFFFF.
inline constexpr Property COLOR { [](auto& of) { return of.color(); },
    [](auto& of, double color) { of.setColor(std::uint32_t(color)); }, Mix::Color };
// Reads as a bool and writes true for anything but 0, so even 0.1 would show the object. Mix::Flag
// avoids such values in between.
inline constexpr Property VISIBLE { [](auto& of) { return of.visible(); },
    [](auto& of, double visible) { of.setVisible(visible != 0); }, Mix::Flag };

}
