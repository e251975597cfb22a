#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Scene/Component.h"

class Label;
struct VNSceneData;

// The text box of a story. It types the lines of a scene and shows who speaks.
class VNTextBoxUI : public Component
{
public:
    static constexpr float DURATION_PER_TYPECHAR = 0.01f;
    static constexpr float TEXT_SHOW_DURATION = 0.2f;

    // The scene's lines, with the names of the player and of the player's capital filled in.
    static std::array<std::string, 3> LinesOf(const VNSceneData& scene);

    // Clears the box, and makes it as high as the scene's lines need.
    void SetFitContentUI(const VNSceneData& scene);
    // Moves the box in from below the screen, in TEXT_SHOW_DURATION seconds.
    void SlideIn();

    void StartTypeAnim(const VNSceneData& scene);
    void EndTypeAnim();
    bool HasBegun() const { return m_HasBegun; }
    bool IsTyping() const { return m_Typing.IsRunning(); }

private:
    struct Line
    {
        Ref<Label> label;
        std::string text;
        // The first `cuts[n]` bytes of the text contain its first n printed characters.
        std::vector<size_t> cuts;
        // 0 if the line has no effect, or if its effect has been played.
        int effectType = 0;
    };

    void OnCreate() override;
    void OnDestroy() override { StopTyping(); }
    void SetGround(const std::string& spriteName);
    void SetSpeaker(const VNSceneData& scene);
    void ShowPortrait(const VNSceneData& scene);
    size_t CharacterCount() const;
    Routine Type();
    void DoTypeAnim(size_t characters);
    void ShowTextEffect(int type);
    void StopTyping();

    std::array<Line, 3> m_Lines;
    RoutineHandle m_Typing;
    bool m_HasBegun = false;
    Vec2 m_ContentDefaultPos;
    std::string m_PreviousHeroSpriteName;
};
