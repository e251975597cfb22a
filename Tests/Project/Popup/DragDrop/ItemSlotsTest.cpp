#include "Project/Popup/DragDrop/UIDragDropContainerExtend.h"
#include "Project/Popup/DragDrop/UIDragDropItemExtend.h"
#include "Tests/Support/ControlsTest.h"

namespace
{
class ItemSlotsTest : public ControlsTest
{
protected:
    // Four containers in a row, and below them the widget "Wall", which takes no items.
    void SetUp() override
    {
        m_Root = Build(R"(<object name="Screen" panel="0">
            <widget name="Bag" at="-400 0" touch="yes">
              <item-container content="Grid" restriction="horizontal"/>
              <object name="Grid"><widget name="Sword" size="60" depth="1"><container-item/></widget></object>
            </widget>
            <widget name="Hand" at="-200 0" touch="yes">
              <item-container equip-slot="yes" max-count="1"/>
              <widget name="Spear" size="60" depth="1"><container-item return-to="Box Bag"/></widget>
            </widget>
            <widget name="Head" touch="yes"><item-container equip-slot="yes" max-count="1"/></widget>
            <widget name="Box" at="200 0" touch="yes">
              <item-container max-count="1"/>
              <widget name="Bow" size="60" depth="1"><container-item restriction="pressandhold" return-to="Bag"/></widget>
            </widget>
            <widget name="Wall" at="0 -200" touch="yes"/>
            <object name="DragRoot" panel="20"><drag-root/></object>
          </object>)");
        Step();
    }

    void Carry(const char* item, Vec2 to) { m_Player.Drag(item, to - m_Player.Find(item)->WorldPosition(), 0.35f); }
    std::string Holder(const char* item) const { return m_Player.Find(item)->Above<DropContainer>()->Node().Name(); }

    Ref<SceneObject> m_Root;
};

TEST_F(ItemSlotsTest, AnItemLandsWhereThereIsRoom)
{
    const struct
    {
        const char* what;
        const char* item;
        Vec2 to;
        const char* holder;
        const char* holderOfSpear;
    } cases[] = {
        {"an empty slot", "Sword", {0, 0}, "Head", "Hand"},
        {"the item in a slot", "Sword", {-200, 0}, "Hand", "Bag"},
        {"the rim of a full slot", "Sword", {-200, 42}, "Hand", "Bag"},
        {"a full container", "Sword", {200, 42}, "Bag", "Hand"},
        {"the item in a full container", "Sword", {200, 0}, "Bag", "Hand"},
        {"the item in an open container", "Bow", {-400, 0}, "Bag", "Hand"},
        {"its own slot", "Spear", {-200, 42}, "Hand", "Hand"},
        {"nothing", "Spear", {0, 200}, "Hand", "Hand"},
        {"the wall, from a container", "Bow", {0, -200}, "Box", "Hand"},
    };
    for (const auto& [what, item, to, holder, holderOfSpear] : cases)
    {
        SCOPED_TRACE(what);
        Carry(item, to);
        EXPECT_EQ(Holder(item), holder);
        EXPECT_EQ(Holder("Spear"), holderOfSpear);
        for (const Ref<UIDragDropItemExtend>& each : m_Root->AllBelow<UIDragDropItemExtend>())
        {
            EXPECT_THAT(each->Node().Position(), IsAt(Vec2()));
            EXPECT_THAT(each->Node().Scale(), IsAt(Vec2{1, 1}));
        }
        Destroy(m_Root);
        SetUp();
    }
}

TEST_F(ItemSlotsTest, PulledOutOfASlotItGoesToTheFirstStorageWithRoom)
{
    Carry("Spear", {0, -200});
    EXPECT_EQ(Holder("Spear"), "Bag");
    EXPECT_EQ(m_Root->Find<UIDragDropContainerExtend>("Bag")->GetItemCount(), 2);
}

TEST_F(ItemSlotsTest, AHeldItemGrowsAndTakesItsNewContainersRestriction)
{
    const Ref<UIDragDropItemExtend> bow = m_Player.Find("Bow")->Get<UIDragDropItemExtend>();
    Down({200, 0});
    App().StepFor(0.25f);
    EXPECT_FALSE(bow->IsDragging());
    App().StepFor(0.1f);
    EXPECT_THAT(bow->Node().Scale(), IsAt(Vec2{1.2f, 1.2f}));
    EXPECT_EQ(bow->BeforeParent()->Name(), "Box");
    MoveTo({-400, 42});
    Up();
    EXPECT_EQ(bow->m_Restriction, DragRestriction::Horizontal);
}

TEST_F(ItemSlotsTest, CodeCannotPutASecondItemIntoASlot)
{
    m_Player.Find("Sword")->Get<UIDragDropItemExtend>()->OnDragDropRelease(m_Player.Find("Hand"));
    EXPECT_EQ(Holder("Sword"), "Bag");
}
} // namespace
