#pragma once
// Helpers for the tests of the game's data classes. `ScriptedHolding` is a holding whose values the test sets.

#include "Engine/Data/Json.h"
#include "Project/Data/Common/IHolding.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Tests/Support/AppTest.h"
#include "Tests/Support/GameTables.h"

#include <map>
#include <set>

struct ScriptedHolding : IHolding
{
    explicit ScriptedHolding(bool shrine = false) : isShrine(shrine) {}

    std::string Name() const override { return "Luoyang"; }
    bool IsShrine() const override { return isShrine; }
    Standing StandingOf(const BuildingData& building) const override;
    Standing StandingOf(const TechnologyData& tech) const override;
    Standing StandingOf(const ArmUnitData& unit) const override;
    bool HasBuilding(GLEnum::BuildingType type) const override { return standings.Get(int(type)).level > 0; }
    bool IsTechShown(const TechnologyData& tech) const override;
    int HeroLevel(int heroID) const override { return heroLevels.Get(heroID); }

    bool isShrine;
    OrderedMap<int, Standing> standings; // by building, technology or unit type
    OrderedMap<int, int> heroLevels;
    std::set<int> hiddenTechs;
};

class DataTest : public AppTest
{
protected:
    static DM& Data() { return EditDM(); }

    static void Load(CodeTable table, std::string_view text) { Data().Extractor().Extract(table, WithAllLists(text)); }
    static ScriptedHolding& EnterHolding();
    static void SetServerTime(DateTime time);

    template <class Record, class Key, class Owner>
    static std::vector<int> IDs(const std::vector<Ptr<Record>>& records, Key Owner::*id)
    {
        std::vector<int> ids;
        for (const Ptr<Record>& record : records)
            ids.push_back(static_cast<int>((*record).*id));
        return ids;
    }
};
