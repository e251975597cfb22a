// A flag that points to the left or to the right, with a mark on it. The child "FlagSprite" shows the flag, and
// "MarkSprite" shows the mark:
//
//   <corps-flag flag="105" flag-color="103" mark="17" mark-color="2" side="left" flag-offset="20"/>

#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Global/GL.h"
#include "Project/Popup/Common/View.h"

namespace
{
NAMED_ENUM(FlagSide, Left, Right);

// A symbol or colour that the tables don't have is replaced by the first of its kind.
void Paint(Sprite& sprite, GLEnum::UserSymbolType kind, int symbolID, int colorID)
{
    const ManageInfoData& tables = Tuning();
    auto symbol = tables.GetUserSymbolData(symbolID);
    auto color = tables.GetUserSymbolColorData(colorID);
    symbol = symbol ? symbol : tables.GetUserSymbolData(kind);
    color = color ? color : tables.GetUserSymbolColorData(kind);
    sprite.SetSprite(GL::Inst().LoadResMgrUserSymbolAtlas(), symbol ? symbol->m_ProfileSpriteName : "");
    sprite.SetTint(color ? color->m_Color : Color());
}

class CommonCorpsFlagUI : public Component
{
    void Read(const Attributes& attributes) override
    {
        m_MarkID = attributes.Int("mark");
        m_MarkColorID = attributes.Int("mark-color");
        m_FlagID = attributes.Int("flag");
        m_FlagColorID = attributes.Int("flag-color");
        m_FlagSide = attributes.Choice("side", m_FlagSide);
        m_FlagOffset = attributes.Number("flag-offset", m_FlagOffset);
    }

    void OnStart() override
    {
        const View view = Node();
        const Ref<Sprite> flag = view.Get<Sprite>("FlagSprite");
        Paint(*flag, GLEnum::UserSymbolType::Flag, m_FlagID, m_FlagColorID);
        Paint(*view.Get<Sprite>("MarkSprite"), GLEnum::UserSymbolType::Mark, m_MarkID, m_MarkColorID);
        const float turn = m_FlagSide == FlagSide::Left ? 1 : -1;
        flag->Node().SetAngles({0, 0, 90 * turn});
        flag->Node().SetPosition({m_FlagOffset * turn, 0});
    }

    int m_MarkID = 0;
    int m_MarkColorID = 0;
    int m_FlagID = 0;
    int m_FlagColorID = 0;
    FlagSide m_FlagSide = FlagSide::Left;
    float m_FlagOffset = 20;
};
} // namespace

REGISTER_COMPONENT(CommonCorpsFlagUI, "corps-flag");
