#pragma once

#include "Engine/Interface/Tween.h"

// The kinds of tweens, and how code adds and removes them:
//     AddTween<TweenAlpha>(row, 0.f, 1.f, {.duration = 0.3f, .ease = Ease::In}, HANDLER(OnFadedIn));
//     AddTween<TweenPosition>(camera, std::nullopt, {800, 0}, {.duration = 0.5f});

template <class T>
class TweenOf : public Tween
{
public:
    using Value = T;

    // If not set, the tween starts from the value that its object has when the delay is over.
    std::optional<T> m_From;
    T m_To{};

    void Read(const Attributes& attributes) override;

private:
    void Write(float share) override;

    virtual T Get() const = 0;
    virtual void Set(T value) = 0;
};

#define TWEEN_KIND(Kind, T)                                                                                            \
    class Kind : public TweenOf<T>                                                                                     \
    {                                                                                                                  \
        T Get() const override;                                                                                        \
        void Set(T value) override;                                                                                    \
    }

TWEEN_KIND(TweenPosition, Vec2); // <tween-position>
TWEEN_KIND(TweenScale, Vec2);    // <tween-scale>
TWEEN_KIND(TweenRotation, Vec3); // <tween-rotation>: three angles, or only the angle about the z axis
TWEEN_KIND(TweenAlpha, float);   // <tween-alpha>: the alpha of the object's panel or, without one, of the object

#undef TWEEN_KIND

// Doesn't replace an existing tween. While two tweens of one kind run on an object, the newer one sets the value.
template <class Kind>
Ref<Kind> AddTween(const Ref<SceneObject>& object, std::optional<typename Kind::Value> from, typename Kind::Value to,
                   const TweenTiming& timing, Handler<> onEnd = {})
{
    return object->Add<Kind>(
        [&](Kind& tween)
        {
            tween.m_From = from;
            tween.m_To = to;
            tween.m_Timing = timing;
            tween.m_OnEnd = std::move(onEnd);
        });
}

// The object keeps the value that the tweens have reached.
template <class Kind = Tween>
void RemoveTweens(const Ref<SceneObject>& object)
{
    for (const Ref<Kind>& tween : object->GetAll<Kind>())
        Destroy(tween);
}

template <class Kind = Tween>
void RemoveTweensBelow(const Ref<SceneObject>& object)
{
    for (const Ref<Kind>& tween : object->AllBelow<Kind>(Hidden::Include))
        Destroy(tween);
}
