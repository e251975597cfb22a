// Measures how long a list of 500 heroes takes to open and to scroll.

#include "Benchmarks/Bench.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Stage.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/Player.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Popup/Heroes/HeroActionPopup/HeroActionPopup.h"
#include "Project/Popup/Screen.h"

namespace
{
constexpr size_t HERO_COUNT = 500;

struct Roster
{
    Roster()
    {
        run.StartAs("veteran");
        TerritoryData& town = *Edit(CurrTerritory());
        const TerritoryData::HeroList heroes = town.GetTerritoryHeroDataList(false);
        for (size_t index = 0; town.m_HeroDataDict.Count() < HERO_COUNT; ++index)
        {
            const auto twin = MakePtr<TerritoryHeroData>(*heroes[index % heroes.size()]);
            twin->m_HiredID = 1'000'000'000 + int64_t(index);
            town.AddHeroData(twin);
        }
        popup = &HeroActionPopup::Show();
        Player().Until("HeroActionPopup/HeroItemUI0");
        Frame();
    }

    static void Frame()
    {
        App().Step(1 / 60.f);
        Stage::Current().Refresh();
    }

    GameRun run{DeviceFacts{}};
    Ref<HeroActionPopup> popup;
};

// Measures the frame in which the list is sorted and its rows are made.
void RosterOpens(benchmark::State& state)
{
    Roster roster;
    for (auto _ : state)
    {
        roster.popup->SetActiveTab(0);
        Roster::Frame();
    }
}
BENCHMARK(RosterOpens);
LIMIT(RosterOpens, 16);

void RosterScrolls(benchmark::State& state)
{
    Roster roster;
    const Ref<ScrollView> list = View(roster.popup->m_PopupPanelObj).Get<ScrollView>("ItemPanel");
    list->SetAmount(0.5f);
    int frame = 0;
    for (auto _ : state)
    {
        list->MoveBy({0, frame++ / 64 % 2 == 0 ? 71.f : -71.f});
        Roster::Frame();
    }
}
BENCHMARK(RosterScrolls);
LIMIT(RosterScrolls, 1);
} // namespace
