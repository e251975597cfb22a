#pragma once

#include "Engine/Core/AnyValue.h"
#include "Engine/Interface/Label.h"
#include "Project/Global/DisplayText.h"

namespace GLEnum
{
enum class PopupIconType : int;
} // namespace GLEnum

// A line of texts and icons. Depending on `m_Align`, the line starts at the object's initial position, ends there, or
// is centred on it.
class IconTextUI : public Component
{
public:
    enum class Align
    {
        Left,
        Center,
        Right
    };

    // Replaces the line. Texts, captions and icons are shown; values of other types are skipped.
    void SetData(const std::vector<AnyValue>& args);
    void AddString(std::string_view text);
    void AddString(Caption text);
    void AddImage(GLEnum::PopupIconType icon);

    float m_DefSpace = 3;
    Vec2 m_DefSize{1, 1};
    // The scale of the icons. If it is (0, 0), the icons have the same scale as the texts.
    Vec2 m_IconDefSize;
    Align m_Align = Align::Left;
    int m_FontSize = 16;
    Color m_FontColor;
    Color m_FontEffectColor;
    LabelEffect m_FontEffect = LabelEffect::None;
    // The background behind the text. On `Paper`, the label replaces light text colours with dark ones.
    Ground m_Ground = Ground::Paper;
    float m_TotalWidth = 0;

private:
    void OnCreate() override;
    Ref<SceneObject> Append(std::string_view source, float y, Vec2 scale);

    Ref<SceneObject> m_SourceObj;
    std::vector<Ref<SceneObject>> m_DataObj;
    Vec2 m_CurrectPosition;
};
