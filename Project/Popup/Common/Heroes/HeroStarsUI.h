#pragma once

#include "Engine/Scene/SceneObject.h"

// A hero's grade as a row of stars, which slide in one after another when they are first shown. The widget is their
// room: they are as high as it is, begin at the side of its pivot, and close up when it is too narrow. Where
// they could no longer be counted, those after the fifth stand above the first.
//
//   <widget name="Stars" hero-stars="yes" size="130 22" pivot="right"/>
//   view.Get<HeroStarsUI>("Stars")->SetGrade(hero->m_Grade);
class HeroStarsUI : public Component
{
public:
    static constexpr int MAX_HERO_GRADE = 10;

    // The far end of the room may be `taken` by something else.
    void SetGrade(int grade, float taken = 0);

    bool m_Animates = true;

private:
    struct Star
    {
        Ref<SceneObject> object;
        float age = 0; // seconds since it began to slide; negative while it waits
    };

    void MakeStars();
    void PlaceStars();
    Routine SlideIn();

    std::vector<Star> m_Stars; // as many as were ever shown
    int m_Grade = 0;
    float m_Taken = 0;
    RoutineHandle m_Sliding;
};
