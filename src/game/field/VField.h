#pragma once

namespace game {

// The field of play.
class VField {
public:
    // The edition's picture of it: what lies around the field of play, in points of the picture.
    static inline int BG_PADDING_L = 72;
    static inline int BG_PADDING_R = 72;
    static inline int BG_PADDING_T = 44;
    static inline int BG_PADDING_B = 49;
    static inline bool BG_ROTATION = false; // the right half is the left one turned, else mirrored
    static inline double MARGIN_H = 6; // kept in sight beyond each end, in field units
    static inline double GOAL_SCALE = 1; // height as a multiple of the goal's width
    static inline bool BALL_ROLLING = true;
};

}
