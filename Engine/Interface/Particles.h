#pragma once

#include "Engine/Interface/Widget.h"

class Atlas;

// Bursts and streams of small sprites. They start when they are shown, and have a depth in their panel like any widget.
//
//   <particles name="Gold" sprite="Coin" atlas="Interface" duration="1" loop="no" autoplay="yes" clock="game"
//              burst="20" rate="0" limit="100" size="40 10" life="0.6 1" speed="200 300" direction="60 120"
//              gravity="0 -600" drag="0" width="24 32" grow="0.5" turn="0 360" spin="-90 90" fade="0.1 0.4" glow="no"/>
//
// Particles appear at random places in the widget's rectangle: `burst` of them at the start of each cycle, and `rate`
// per second. `life`, `speed`, `direction`, `width`, `turn` and `spin` are ranges for random values. Angles are in
// degrees, anticlockwise from the right. At the end of its life, a particle has `grow` times its first width. With
// fade="0.1 0.4", a particle fades in during the first 10% of its life, and fades out during the last 40%. `drag` is
// the fraction of its speed that a particle loses per second. With `glow`, particles brighten what is behind them
// instead of covering it.
class Particles : public Widget
{
public:
    struct Particle
    {
        Vec2 place, velocity;
        float age = 0, life = 1, width = 16, angle = 0, spin = 0;
        Color color;
    };

    // These six functions act on every Particles component at and below the object. Only AnyAlive leaves out hidden
    // objects.
    static void PlayAll(SceneObject& object);
    static void StopAll(SceneObject& object);
    static void ClearAll(SceneObject& object);
    static void EndLoops(SceneObject& object);
    static bool AnyAlive(SceneObject& object);
    static void SetClocks(SceneObject& object, Clock clock);

    // Starts to create particles. Does nothing if it is already creating them.
    void Play();
    // Creates no more particles. Those that exist live on.
    void Stop() { m_Emitting = false; }
    void Clear();
    // Creates and moves particles as if this time had passed.
    void Advance(float seconds);

    // For code that places the particles itself.
    std::vector<Particle>& Living()
    {
        MarkChanged();
        return m_Living;
    }

    // `Play` creates particles for this many seconds. With SetLoops(true), it then starts again.
    float Duration() const { return m_Duration; }
    void SetLoops(bool loops) { m_Loops = loops; }
    void SetLimit(int limit) { m_Limit = limit; }
    int Count() const { return int(m_Living.size()); }
    bool IsPlaying() const { return m_Emitting || !m_Living.empty(); }

    void Read(const Attributes& attributes) override;
    void OnAnimate() override { Advance(StepSeconds(m_Clock)); }

private:
    void OnEnable() override;
    void OnDisable() override;
    bool HasContent() const override { return !m_Living.empty(); }
    void Fill(Mesh& mesh, float pixelsPerUnit) override;

    void Move(float seconds);
    void Emit(float seconds);
    void Bear(int count);

    std::shared_ptr<Atlas> m_Atlas;
    std::string m_Sprite;
    Clock m_Clock = Clock::Game;
    bool m_Loops = false, m_Autoplay = true, m_Glows = false;
    int m_Burst = 0, m_Limit = 1000;
    float m_Duration = 1, m_Rate = 0, m_Drag = 0, m_Grow = 1;
    Vec2 m_Life{1, 1}, m_Speed, m_Direction{0, 360}, m_Width{16, 16}, m_Turn, m_Spin, m_Gravity, m_Fade{0, 0.3f};

    bool m_Emitting = false;
    float m_CycleTime = 0;
    float m_Owed = 0;
    std::vector<Particle> m_Living;
};
