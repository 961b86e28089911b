#pragma once

#include "game/field/Recycler.h"
#include "runtime/display/Quad.h"
#include "ui/IfGiven.h"

namespace game {

// Shows a Field with its players and the ball, fitted into the size of the view. The parent calls enterFrame() in each
// frame in which something may move.
class VField : public Container {
public:
    // Set by the edition: margins around the field of play in the picture of the pitch, in points of the picture.
    static inline int BG_PADDING_L = 72;
    static inline int BG_PADDING_R = 72;
    static inline int BG_PADDING_T = 44;
    static inline int BG_PADDING_B = 49;
    static inline bool BG_ROTATION = false; // whether the right half is the left one rotated, not mirrored
    static inline double MARGIN_H = 6; // least margin shown beyond each end at zoom 0, in field units
    static inline double MARGIN_V = 4; // least margin shown beyond each side line, in field units
    static inline double GOAL_SCALE = 1; // height of the goal's picture, as a multiple of the goal's width
    static inline bool BALL_ROLLING = true; // false for an oval ball, which spins only in the air
    static inline bool PLAYER_ROTATION = false; // whether players are turned to where they run, not mirrored
    // Sizes of the arrows of plays, in points of the screen.
    static inline unsigned ARROW_MIN_LENGTH = 30;
    static inline unsigned ARROW_TIP_LENGTH = 20;
    static inline unsigned ARROW_THICKNESS = 17;

    struct Data {
        IfGiven<Ref<Field>> field {};
    };

    // These take effect with the next resize. `vertical` shows the field upright. `zoom` goes from 0, where the whole
    // field is visible, to 1, where its breadth with the margins fills the largest square in the view.
    bool vertical = false;
    double zoom = 0;

    void setup(const Data& data);
    void cleanup() override;
    // Moves the views to the places of their elements. Takes the time since the last frame.
    void enterFrame(double seconds);

    void resize(double width, double height) override;
    // Shrinks the view to the visible part of the pitch.
    void readjustSize();
    // Only counts the visible part of the pitch.
    Rectangle boundsThrough(const Matrix& matrix) const override;

    const Ref<Field>& field() const { return _field; }
    // The group of the pitch and all that is on it, in field units. The pitch is the first child.
    Group& container() const { return *_container; }

protected:
    void construct() override;

private:
    void addGoals();
    void addShadows();
    template <class View, class Element> void show(const Ref<Element>& element);
    void addElement(const Ref<VFieldElement>& view);
    void recycleElements();
    void position();
    double fittingScale() const;

    Ref<Field> _field;
    Recycler _recycler;
    Group* _clip = nullptr;
    Ref<Quad> _mask;
    Image* _frame = nullptr; // shadow along the edges of the visible part
    Group* _container = nullptr;
    VFieldBackground* _pitch = nullptr;
    Group* _elements = nullptr;
    Group* _hovering = nullptr; // the players of a line-up, which lie above all shadows
};

}
