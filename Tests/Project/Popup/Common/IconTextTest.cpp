#include "Engine/Interface/Sprite.h"
#include "Project/Data/GLEnum.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/CLConst.h"
#include "Project/Popup/Common/IconTextUI.h"
#include "Project/Popup/Common/PopupCommonIconTextUI.h"
#include "Tests/Support/GameTest.h"

using namespace GLEnum;

namespace
{
using IconTextTest = GameTest;

TEST_F(IconTextTest, ALineTakesTextsCaptionsAndIconsAndAlignsItself)
{
    const Ref<SceneObject> line = Build(R"(<object name="Line" at="100 7"/>)");
    const Ref<IconTextUI> ui = line->Add<IconTextUI>();
    ui->m_Align = IconTextUI::Align::Right;
    ui->m_DefSize = {2, 2};
    ui->SetData({"replaced"});
    ui->SetData({Caption::OK, nullptr, 83, Message::InvalidInputTitle, PopupIconType::Guild, "12"});

    const std::vector<Ref<Widget>> parts = line->AllBelow<Widget>();
    ASSERT_EQ(parts.size(), 3u);
    EXPECT_EQ(parts[0].As<Label>()->Text(), "OK");
    EXPECT_TRUE(parts[1].As<Sprite>()->Entry());
    EXPECT_EQ(parts[1]->WorldRect().min.x, parts[0]->WorldRect().max.x + 6);
    EXPECT_EQ(parts[2]->WorldRect().min.x, parts[1]->WorldRect().max.x + 6);
    EXPECT_EQ(parts[2]->WorldRect().max.x + 6, 100);

    ui->SetData({});
    EXPECT_EQ(line->Position(), (Vec2{100, 7}));
    EXPECT_TRUE(line->AllBelow<Widget>().empty());
}

TEST_F(IconTextTest, APairKeepsItsGapInEachAlignment)
{
    using Align = PopupCommonIconTextUI::Align;
    const Ref<SceneObject> object = GL::LoadCommonIconTextUI(App().Root());
    const Ref<PopupCommonIconTextUI> pair = object->Add<PopupCommonIconTextUI>();
    EXPECT_THAT(TakeWarnings(), testing::Contains("PopupCommonIconTextUI::SetUIPos UnSetting Align!!!"));
    pair->m_IconName = "Icon_Guild";
    pair->m_Text = "League";

    // `left`: how much of the pair lies to the left of its position, from 0 (nothing) to 1 (all). `gap`: the space
    // between icon and text, as a multiple of the icon's width.
    for (const auto& [align, left, gap] :
         {std::tuple{Align::Left, 0.f, 1 / 2.f}, {Align::Center, 0.5f, 1 / 3.f}, {Align::Right, 1.f, 1 / 3.f}})
    {
        pair->m_Align = align;
        pair->UpdateUIData();
        const Rect icon = object->Find<Widget>("IconSprite")->WorldRect();
        const Rect text = object->Find<Widget>("TextLabel")->WorldRect();
        EXPECT_NEAR(text.min.x - icon.max.x, icon.Width() * gap, 1.5);
        EXPECT_NEAR(-icon.min.x, (text.max.x - icon.min.x) * left, 1.5);
    }
    pair->m_IconName = "";
    pair->UpdateUIData();
    EXPECT_FALSE(object->Find("IconSprite")->IsActive());
}

TEST_F(IconTextTest, AColumnsTitleStaysInItsColumnWhateverItsWidth)
{
    const Ref<SceneObject> title =
        Build(R"(<column-title name="Title" icon="Change" title="RankChangeRanking" size="200 34"/>)");
    const Ref<Label> label = title->AllBelow<Label>()[0];
    for (const Pivot pivot : {Pivot::Left, Pivot::Center, Pivot::Right})
        for (const int width : {70, 100, 200})
        {
            title->Get<Widget>()->SetPivot(pivot);
            title->Get<Widget>()->SetWidth(width);
            const Rect column = title->Get<Widget>()->WorldRect();
            const float end = label->Node().WorldPosition().x + label->PrintedSize().x * label->Node().Scale().x;
            EXPECT_GE(title->AllBelow<Sprite>()[0]->WorldRect().min.x, column.min.x - 1) << width;
            EXPECT_LE(end, column.max.x + 1) << width;
        }
}

TEST(CLConstTest, LookUpsHaveTheirBordersAndFallbacks)
{
    EXPECT_EQ(CLConst::GetHeroStatColor(119), Color());
    EXPECT_EQ(CLConst::GetHeroStatColor(120), CLConst::GetHeroStatColor(159));
    EXPECT_EQ(CLConst::GetHeroStatColor(160), (Color{255, 112, 0}));
    EXPECT_EQ(CLConst::GetChattingTitleColor(ChattingMessageType::Guild, ChattingMessageClass::Notice),
              (Color{246, 41, 39}));
    EXPECT_EQ(CLConst::GetDiplomacyStatusColor(GuildDiplomacyStatus::Armistice), CLConst::GUILD_DIPLOMACY_NONE);
    EXPECT_EQ(CLConst::GetQuestTypeStringOutlineColor(QuestType::Weekly), (Color{16, 59, 3}));
}
} // namespace
