#pragma once

#include "Engine/Interface/Label.h"
#include "Project/Global/DisplayText.h"

namespace GLEnum
{
enum class PopupIconType : int;
} // namespace GLEnum

// An icon and a caption side by side, such as the title of a column. The widget's pivot determines whether they are
// aligned left, right or centred. If there is too little space, the caption is set in a smaller font size.
//
//     <column-title name="Rank" icon="Ranking" title="RankRanking" size="104 34" edges="parent" x="0 56"/>
class ColumnTitleUI : public Widget
{
public:
    void SetData(GLEnum::PopupIconType icon, DisplayText title);
    void SetTitle(DisplayText title) { SetData(m_Icon, std::move(title)); }
    void Read(const Attributes& attributes) override;

private:
    void OnCreate() override { SetData(m_Icon, m_Title); }
    void OnResized() override;

    GLEnum::PopupIconType m_Icon{};
    DisplayText m_Title;
    Ground m_Ground = Ground::Dark;
};
