#pragma once

#include "Engine/Scene/SceneObject.h"

// A hero's grade as a row of stars, which slide in one after another when they are first shown. The stars are as high
// as the widget, and the row starts at the edge where the widget's pivot is. If the widget is too narrow, the stars
// overlap. If they would overlap so much that nobody could count them, those after the fifth form a second row above
// the first.
//
//   <widget name="Stars" hero-stars="yes" size="130 22" pivot="right"/>
//   view.Get<HeroStarsUI>("Stars")->SetGrade(hero->m_Grade);
class HeroStarsUI : public Component
{
public:
    static constexpr int MAX_HERO_GRADE = 10;

    // `taken` is the width that the stars must leave free, for example for the level badge.
    void SetGrade(int grade, float taken = 0);

    bool m_Animates = true;

private:
    struct Star
    {
        Ref<SceneObject> object;
        float age = 0; // seconds since the star began to slide; negative while it waits
    };

    void MakeStars();
    void PlaceStars();
    Routine SlideIn();

    std::vector<Star> m_Stars; // never shrinks; stars beyond the grade are hidden
    int m_Grade = 0;
    float m_Taken = 0;
    RoutineHandle m_Sliding;
};
