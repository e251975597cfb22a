// A lord's family, and the requests to join it.

#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Wire/Lands.h"
#include "LocalServer/Wire/Pages.h"
#include "Project/Network/Http/Protocol/Kin.h"

namespace LocalServer
{
namespace
{
// Writes the keys that the rows of all three lists in this file have in common. `other` is the lord that the row is
// about.
void WriteKinsman(Json& row, const Seat& seat, const Lord& other, const Ranking& lords)
{
    WriteRenown(row, seat.book, other);
    row["UserID"] = other.ID;
    row["UserNickName"] = other.Name;
    row["Contribution"] = LikingOf(seat, seat.lord.ID, other.ID);
    row["RankingID"] = lords.PlaceOf(other.ID);
    row["ReqFamilyFlag"] = int(TieBetween(seat, seat.lord.ID, other.ID)->FromID == seat.lord.ID);
}

// Returns 1 if the other lord likes this lord best in the family, 2 for the second place, and so on.
int64_t PlaceInFamilyOf(const Seat& seat, int64_t otherID)
{
    const std::vector<Lord*> theirs = FamilyOf(seat, otherID);
    return std::ranges::find(theirs, &seat.lord) - theirs.begin() + 1;
}

// The diamonds that `other`, a lord of the same family, gives this lord each day. 0 if `other` hasn't played lately.
int DailyBonus(const Seat& seat, const Lord& other)
{
    if (LightOf(seat, other) != SignalLightType::Green)
        return 0;
    const int64_t place = PlaceInFamilyOf(seat, other.ID);
    for (const Json& row : seat.book.rules.GetList("CrewDiamonds"))
        if (place <= row.GetInt("UpToPlace"))
            return row.GetInt("Count") * (HIGHEST_GRADE + PositionGrade(seat, other)) / HIGHEST_GRADE;
    return 0;
}

// How many diamonds the lord can still get from `other` today.
int BonusOf(const Seat& seat, const Lord& other)
{
    const Acquaintance* known = Find(PersonaOf(seat, seat.lord.ID).Acquaintances, other.ID);
    return known && known->BonusTime.IsSameDay(seat.now) ? 0 : DailyBonus(seat, other);
}

void Lands(Turn& turn)
{
    const Ranking lords(turn);
    WritePage(turn.reply, turn.request, "FamilyList", "FamilyCount", FamilyOf(turn, turn.lord.ID),
              [&](Lord* other)
              {
                  Json row = LandRow(turn, LandOf(AtHome(turn, *other).holding));
                  WriteKinsman(row, turn, *other, lords);
                  row["BonusDiaCount"] = BonusOf(turn, *other);
                  row["IsBeginnerFlag"] = int(!other->IsReal);
                  return row;
              });
}

void Members(Turn& turn)
{
    const Ranking lords(turn);
    const std::vector<Lord*> family = FamilyOf(turn, turn.lord.ID);
    WritePage(turn.reply, turn.request, "FamilyMgrList", "FamilyCount", family,
              [&](const Lord* other)
              {
                  Json row = Json::Object({{"LastLoginTime", TimeText(LastSeen(turn, *other))}});
                  WriteKinsman(row, turn, *other, lords);
                  return row;
              });
    std::map<SignalLightType, int> lights;
    for (const Lord* other : family)
        ++lights[LightOf(turn, *other)];
    turn.reply["SignalLightCountList"] =
        ListOf(lights,
               [](const auto& entry) {
                   return Json::Object({{"SignalLightType", int(entry.first)}, {"FamilyCount", entry.second}});
               });
    turn.reply["IncResRate"] = float(100 * FamilyRate(turn, turn.lord.ID));
}

void Requests(Turn& turn)
{
    const Ranking lords(turn);
    std::vector<FamilyTie> open;
    for (const auto& [id, tie] : turn.realm.FamilyTies)
        if (!tie.IsAccepted && (tie.FromID == turn.lord.ID || tie.ToID == turn.lord.ID))
            open.push_back(tie);
    WritePage(turn.reply, turn.request, "FamilyMgrReqList", "FamilyRequestCount", open,
              [&](const FamilyTie& tie)
              {
                  Json row = Json::Object({{"CreatedTime", TimeText(tie.Time)}});
                  WriteKinsman(row, turn, Get(turn.realm.Lords, tie.FromID == turn.lord.ID ? tie.ToID : tie.FromID),
                               lords);
                  return row;
              });
    turn.reply["MyFamilyRequestCount"] = OpenFamilyRequests(turn, turn.lord.ID);
}

void Profile(Turn& turn)
{
    const int64_t otherID = turn.request.GetLong("TargetUserID");
    if (FamilyStateOf(turn, turn.lord.ID, otherID) != FamilyState::Family)
        throw BadRequest("not of his family");
    const Lord& other = Get(turn.realm.Lords, otherID);
    WriteGuildBadge(turn.reply, turn, GuildOf(turn, otherID));
    turn.reply["UserMarkID"] = other.Symbol.MarkID;
    turn.reply["UserMarkColorID"] = other.Symbol.MarkColorID;
    turn.reply["UserFlagID"] = other.Symbol.FlagID;
    turn.reply["UserFlagColorID"] = other.Symbol.FlagColorID;
    turn.reply["FamilyRank"] = PlaceInFamilyOf(turn, otherID);
    turn.reply["Contribution"] = LikingOf(turn, otherID, turn.lord.ID);
    turn.reply["PositionGrade"] = PositionGrade(turn, other);
    turn.reply["BonusDiamond"] = DailyBonus(turn, other);
}

struct Answers
{
    Answer yes, no;
};

Answers AnswersTo(int64_t askingLordID)
{
    const Json about = Json::Object({{"RUserID", askingLordID}});
    return {{FAMILY_APPROVE, about}, {FAMILY_REFUSE, about}};
}

// Removes the question from the mails of the lord who was asked. If the server plays that lord, also cancels the answer
// that the server has planned.
void CloseQuestion(const Moment& moment, const FamilyTie& tie)
{
    const auto [yes, no] = AnswersTo(tie.FromID);
    CloseRequest(moment, tie.ToID, MessageReqType::ReqFamily, tie.FromID);
    TakeBackQuestion(moment, tie.ToID, yes, no);
}

void GiveAnswer(const Turn& turn, FamilyTie& tie, bool isYes)
{
    CloseQuestion(turn, tie);
    SendAnswer(turn, tie.FromID, isYes ? Says::NewFriend : Says::NoFriend, {Quoted(turn.lord.Name)});
    if (isYes)
        tie.IsAccepted = true;
    else
        turn.realm.FamilyTies.erase(int64_t(tie.ID));
}

FamilyRequestCBData::Code Request(const Turn& turn)
{
    using Result = FamilyRequestCBData;
    Lord* other = LordNamed(turn, turn.request.GetString("NickName"));
    if (!other)
        return Result::REQ_FAIL_UNKNOW;
    if (other == &turn.lord)
        return Result::REQ_FAIL_ME;
    if (FamilyTie* tie = TieBetween(turn, turn.lord.ID, other->ID))
    {
        if (tie->IsAccepted)
            return Result::REQ_FAIL_ALREADY;
        if (tie->FromID == turn.lord.ID)
            return Result::REQ_FAIL_ALREADY_REQ;
        // If the other lord has already asked, this request is a yes.
        GiveAnswer(turn, *tie, true);
        return Result::REQ_FAIL_ALREADY;
    }
    if (OpenFamilyRequests(turn, turn.lord.ID) >= FamilyRequestLimit(turn))
        return Result::REQ_FAIL_MAX;

    const int64_t id = turn.NewID();
    turn.realm.FamilyTies[id] = {id, turn.lord.ID, other->ID, false, turn.now};
    const std::string name = Quoted(turn.lord.Name);
    Mail mail = MailFrom(turn.lord, MessageType::RequestSubmit, Say(Says::FamilyRequestTitle, {name}),
                         {Say(Says::FamilyRequest, {name})});
    mail.Request = MessageReqType::ReqFamily;
    mail.RequestID = turn.lord.ID;
    SendMail(turn, other->ID, std::move(mail));
    const auto [yes, no] = AnswersTo(turn.lord.ID);
    Ask(AtHome(turn, *other), yes, no);
    return Result::REQ_SUCCESS;
}

// Accepts or refuses another lord's family request. Returns false if there is no such request.
bool Decide(const Turn& turn, bool isYes)
{
    FamilyTie* tie = TieBetween(turn, turn.lord.ID, turn.request.GetLong("RUserID"));
    if (!tie || tie->IsAccepted || tie->ToID != turn.lord.ID)
        return false;
    GiveAnswer(turn, *tie, isYes);
    return true;
}

void Approve(Turn& turn)
{
    using Result = FamilyApproveCBData;
    turn.reply["ApproveResCode"] = Decide(turn, true) ? Result::APPROVE_SUCCESS : Result::APPROVE_FAIL_NODATA;
}

void Refuse(Turn& turn)
{
    using Result = FamilyRefuseCBData;
    turn.reply["RefuseResCode"] = Decide(turn, false) ? Result::REFUSE_SUCCESS : Result::REFUSE_FAIL_NODATA;
}

// Cancels a family request that this lord has sent.
FamilyRequestCancelCBData::Code Withdraw(const Turn& turn)
{
    using Result = FamilyRequestCancelCBData;
    const FamilyTie* tie = TieBetween(turn, turn.lord.ID, turn.request.GetLong("RUserID"));
    if (!tie || tie->IsAccepted || tie->FromID != turn.lord.ID)
        return Result::CANCEL_FAIL_NODATA;
    CloseQuestion(turn, *tie);
    turn.realm.FamilyTies.erase(int64_t(tie->ID));
    return Result::CANCEL_SUCCESS;
}

// Removes these lords from the family. If one of them isn't in it, removes none.
FamilyDeleteCBData::Code Remove(const Turn& turn)
{
    using Result = FamilyDeleteCBData;
    std::vector<int64_t> tieIDs;
    for (const Json& id : turn.request.GetList("RUserIDList"))
    {
        const FamilyTie* tie = TieBetween(turn, turn.lord.ID, id.AsLong());
        if (!tie || !tie->IsAccepted)
            return Result::DELETE_FAIL_NODATA;
        tieIDs.push_back(tie->ID);
    }
    for (const int64_t id : tieIDs)
        turn.realm.FamilyTies.erase(id);
    return tieIDs.empty() ? Result::DELETE_FAIL_NODATA : Result::DELETE_SUCCESS;
}

void CollectBonus(Turn& turn)
{
    using Result = FamilyBonusDiaReceiveCBData;
    const int64_t otherID = turn.request.GetLong("RUserID");
    const bool isKin = FamilyStateOf(turn, turn.lord.ID, otherID) == FamilyState::Family;
    const int bonus = isKin ? BonusOf(turn, Get(turn.realm.Lords, otherID)) : 0;
    if (bonus > 0)
    {
        turn.realm.Personas[turn.lord.ID].Acquaintances[otherID].BonusTime = turn.now;
        Grant(turn, Resource::Diamond, bonus);
    }
    turn.reply["ReceiveResCode"] = bonus > 0 ? Result::RECEIVE_SUCCESS : Result::RECEIVE_FAIL_NODATA;
    turn.reply["BonusDiaCount"] = bonus;
    WriteDiamonds(turn.reply, turn);
}

const Rules RULES = {
    {FAMILY_LIST, Lands},
    {FAMILY_MGR_LIST, Members},
    {FAMILY_MGR_REQ_LIST, Requests},
    {FAMILY_REQUEST, [](Turn& turn) { turn.reply["RequestResCode"] = Request(turn); }},
    {FAMILY_APPROVE, Approve},
    {FAMILY_REFUSE, Refuse},
    {FAMILY_DELETE, [](Turn& turn) { turn.reply["DeleteResCode"] = Remove(turn); }},
    {FAMILY_DIA_RECEIVE, CollectBonus},
    {FAMILY_REQUEST_CANCEL, [](Turn& turn) { turn.reply["CancelResCode"] = Withdraw(turn); }},
    {FAMILY_INFO, Profile},
};
} // namespace
} // namespace LocalServer
