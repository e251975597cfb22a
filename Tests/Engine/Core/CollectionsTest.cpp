#include "Engine/Core/Geometry.h"
#include "Engine/Core/OrderedMap.h"
#include "Engine/Core/Sort.h"
#include "Tests/Support/AppTest.h"

using testing::ElementsAre;

namespace
{
NAMED_ENUM(Season, None = -1, Spring, Summer = 0x10, Autumn, Fall = Autumn, Winter, );

using CollectionsTest = AppTest;
} // namespace

TEST(NamedEnumTest, NamesAndValuesFollowTheDeclaration)
{
    for (const EnumNames::Member& member : EnumNames::Of<Season>().Members())
        EXPECT_EQ(ValueOf<Season>(member.name), static_cast<Season>(member.value));
    EXPECT_THAT(MembersOf<Season>(), ElementsAre(Season::None, Season::Spring, Season::Summer, Season::Autumn,
                                                 Season::Fall, Season::Winter));
    EXPECT_EQ(NameOf(Season::Fall), "Autumn");
    EXPECT_EQ(NameOf(static_cast<Season>(7)), "7");
    EXPECT_EQ(ValueOf<Season>("winter"), std::nullopt);
    EXPECT_EQ(ValueOf<Season>("winter", true), Season::Winter);
}

TEST_F(CollectionsTest, ANewEntryTakesTheSlotFreedLast)
{
    OrderedMap<std::string, int> map;
    for (const char* key : {"A", "B", "C"})
        map.Add(key, 1);
    map.Remove("A");
    map.Remove("C");
    for (const char* key : {"D", "E", "F"})
        map.Add(key, 2);
    map.Set("B", 3);
    EXPECT_FALSE(map.Add("B", 4, "Store::Add"));

    EXPECT_THAT(map.Keys(), ElementsAre("E", "B", "D", "F"));
    EXPECT_EQ(map.Get("B"), 3);
    EXPECT_THAT(TakeWarnings(), ElementsAre("Store::Add(B) key has already existed!"));
}

TEST(OrderedMapTest, AWalkSurvivesChanges)
{
    OrderedMap<int, int> map;
    for (int key : {1, 2, 3})
        map.Add(key, 0);
    std::vector<int> seen;
    for (const auto& entry : map)
        if (seen.emplace_back(entry.first) == 1)
        {
            for (int key = 10; key < 50; ++key)
                map.Add(key, 0);
            for (int key = 10; key < 49; ++key)
                map.Remove(key);
            map.Remove(2);
        }
    EXPECT_THAT(seen, ElementsAre(1, 3, 49));
}

TEST(OrderedMapTest, ARemovedValueIsLetGoAndACopyIsItsOwn)
{
    const auto record = std::make_shared<int>();
    OrderedMap<Season, std::shared_ptr<int>> map;
    map.Set(Season::None, record);
    auto copy = map;
    EXPECT_TRUE(copy.Remove(Season::None));
    EXPECT_FALSE(copy.Remove(Season::None));
    EXPECT_EQ(record.use_count(), 2);
    EXPECT_THAT(copy.Keys(), testing::IsEmpty());
    EXPECT_EQ(map.Get(Season::None), record);
}

TEST(StableSortTest, KeepsEqualsInOrderAndSurvivesACircularOrder)
{
    std::vector<int> list{31, 12, 35, 10, 22, 11, 30};
    StableSort(list, [](int a, int b) { return Compare(a / 10, b / 10); });
    EXPECT_THAT(list, ElementsAre(12, 10, 11, 22, 31, 35, 30));

    const std::vector<int> before = list;
    StableSort(list, [](int a, int b) { return (a + 1) % 3 == b % 3 ? -1 : 1; });
    EXPECT_THAT(list, testing::UnorderedElementsAreArray(before));
}

TEST(GeometryTest, TheRectangleRule)
{
    const Rect map{{-1000, -1000}, {1000, 1000}};
    const Rect view = Rect::Around({800, 0}, {640 * 16 / 9.f, 640});
    EXPECT_NEAR(800 + view.OffsetInto(map).x, 431.1, 0.05);

    const Rect window{{0, -400}, {100, 0}};
    const Rect contents{{0, -1000}, {100, 0}};
    EXPECT_EQ(contents.Moved({0, 300}).OffsetInto(window).y, 0);
    EXPECT_EQ(contents.Moved({0, 650}).OffsetInto(window).y, -50);
    EXPECT_EQ(contents.Moved({0, -20}).OffsetInto(window).y, 20);
}
