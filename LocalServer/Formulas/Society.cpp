#include "LocalServer/Formulas/Society.h"

#include "Engine/Core/Text.h"
#include "LocalServer/Formulas/Effects.h"

namespace LocalServer
{
Lord* LordNamed(const Moment& moment, std::string_view name)
{
    const auto joined = [](std::string_view words)
    {
        std::string word(words);
        std::erase(word, ' ');
        return word;
    };
    for (auto& [id, lord] : moment.realm.Lords)
        if (Text::EqualsIgnoringCase(joined(lord.Name), joined(name)))
            return &lord;
    return nullptr;
}

const Persona& PersonaOf(const Moment& moment, int64_t lordID)
{
    static const Persona none;
    const Persona* persona = Find(moment.realm.Personas, lordID);
    return persona ? *persona : none;
}

Seat AtHome(const Moment& moment, Lord& lord)
{
    return moment.At(Get(moment.realm.Holdings, lord.PrimaryID));
}

Seat Boosted(const Seat& seat)
{
    return seat.holding.IsArmyBase() ? AtHome(seat, seat.lord) : seat;
}

FamilyTie* TieBetween(const Moment& moment, int64_t lordID, int64_t otherID)
{
    for (auto& [id, tie] : moment.realm.FamilyTies)
        if (std::minmax(tie.FromID, tie.ToID) == std::minmax(lordID, otherID))
            return &tie;
    return nullptr;
}

FamilyState FamilyStateOf(const Moment& moment, int64_t lordID, int64_t otherID)
{
    const FamilyTie* tie = TieBetween(moment, lordID, otherID);
    if (tie && tie->IsAccepted)
        return FamilyState::Family;
    return tie && tie->FromID == lordID ? FamilyState::Wait : FamilyState::None;
}

std::vector<Lord*> FamilyOf(const Moment& moment, int64_t lordID)
{
    std::vector<Lord*> family;
    for (const auto& [id, tie] : moment.realm.FamilyTies)
        if (tie.IsAccepted && (tie.FromID == lordID || tie.ToID == lordID))
            family.push_back(&Get(moment.realm.Lords, tie.FromID == lordID ? tie.ToID : tie.FromID));
    std::ranges::stable_sort(family, std::greater(),
                             [&](const Lord* other) { return LikingOf(moment, lordID, other->ID); });
    return family;
}

int LikingOf(const Moment& moment, int64_t lordID, int64_t otherID)
{
    const Acquaintance* known = Find(PersonaOf(moment, lordID).Acquaintances, otherID);
    return known ? known->Liking : 0;
}

int OpenFamilyRequests(const Moment& moment, int64_t lordID)
{
    return int(std::ranges::count_if(moment.realm.FamilyTies, [&](const auto& entry)
                                     { return !entry.second.IsAccepted && entry.second.FromID == lordID; }));
}

int FamilyRequestLimit(const Seat& seat)
{
    return seat.book.manage.GetInt("RequestFamilyMaxCount") +
           int(VipEffect(seat, VIPBuffEffectType::PlusFamilyRequestCount));
}

DateTime LastFamilyRequest(const Moment& moment, int64_t lordID)
{
    DateTime last;
    for (const auto& [id, tie] : moment.realm.FamilyTies)
        if (!tie.IsAccepted && tie.ToID == lordID)
            last = std::max(last, tie.Time);
    return last;
}

DateTime LastSeen(const Moment& moment, const Lord& lord)
{
    switch (PersonaOf(moment, lord.ID).Temper)
    {
    case Temper::None: return lord.LastLogin;
    case Temper::Silent: return moment.now.Date().AddDays(-10);
    default: return moment.now.Date();
    }
}

SignalLightType LightOf(const Moment& moment, const Lord& lord)
{
    const double away = (moment.now - LastSeen(moment, lord)).TotalSeconds();
    for (const Json& row : moment.book.manage.GetList("SignalLightDataList"))
        if (away < row.GetDouble("LoginMaxDurationTime"))
            return row.GetEnum<SignalLightType>("SignalLightType");
    return SignalLightType::Red;
}

double FamilyRate(const Moment& moment, int64_t lordID)
{
    const int64_t present = std::ranges::count_if(FamilyOf(moment, lordID), [&](const Lord* lord)
                                                  { return LightOf(moment, *lord) != SignalLightType::Red; });
    const double bought = BoostCount(moment.At(Get(moment.realm.Lords, lordID)), ShopItemType::FamilyLineCount);
    return (double(present) + bought) * moment.book.rules.GetDouble("FamilyYieldAMember");
}
} // namespace LocalServer
