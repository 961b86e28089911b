#pragma once

#include "game/field/Recycler.h"
#include "runtime/display/Quad.h"
#include "ui/Given.h"

namespace game {

// A field of play with all that stands on it. It fits the pitch into whatever room its host gives it; the host calls
// enterFrame() in every frame in which something may move.
class VField : public Container {
public:
    // The edition's picture of it: what lies around the field of play, in points of the picture.
    static inline int BG_PADDING_L = 72;
    static inline int BG_PADDING_R = 72;
    static inline int BG_PADDING_T = 44;
    static inline int BG_PADDING_B = 49;
    static inline bool BG_ROTATION = false; // the right half is the left one turned, else mirrored
    static inline double MARGIN_H = 6; // kept in sight beyond each end, in field units
    static inline double MARGIN_V = 4; // and beyond each side line
    static inline double GOAL_SCALE = 1; // height as a multiple of the goal's width
    static inline bool BALL_ROLLING = true;
    // Of the arrows of plays, in points of the screen.
    static inline unsigned ARROW_MIN_LENGTH = 30;
    static inline unsigned ARROW_TIP_LENGTH = 20;
    static inline unsigned ARROW_THICKNESS = 17;

    struct Data {
        Given<Ref<Field>> field {};
    };

    bool vertical = false; // its length runs up the screen
    double zoom = 0; // from 0, the whole picture, to 1, the field as high as the view

    void setup(const Data& data);
    void cleanup() override;
    // Copies the places of all that stands on it.
    void enterFrame(double elapsed);

    void resize(double width, double height) override;
    // Shrinks to what can be seen of the pitch.
    void readjustSize();
    // Only what can be seen.
    Rectangle boundsThrough(const Matrix& matrix) const override;

    const Ref<Field>& field() const { return _field; }
    // Whose children stand in field units. Its first child is the pitch.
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
    Image* _frame = nullptr;
    Group* _container = nullptr;
    VFieldBackground* _pitch = nullptr;
    Group* _elements = nullptr;
    Group* _hovering = nullptr; // over the field's shadows
};

}
