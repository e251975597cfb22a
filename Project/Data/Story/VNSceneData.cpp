#include "Project/Data/Story/VNSceneData.h"

#include "Project/Data/Common/TableReading.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"

#include <charconv>

using namespace GLEnum;

namespace
{
template <class Record, class Key, class Owner>
Store<Key, Record> ReadIfListed(const TableRow& row, std::string_view list, Key Owner::*key, std::string_view who)
{
    return row.Has(list) ? ReadStore<Record>(row, list, key, who) : Store<Key, Record>();
}
} // namespace

VNSceneBranchData::VNSceneBranchData(const TableRow& row)
    : m_ID(row.Int("ID")), m_NextSceneID(row.Int("NS")), m_NextBattleLongID(row.Long("NB")),
      m_ContentFmID(row.Long("NC"))
{
}

VNSceneEffectData::VNSceneEffectData(const TableRow& row)
    : m_Order(row.Int("EO")), m_EffectSprite(row.Text("EN")), m_EffectPosX(row.Float("PX")),
      m_EffectPosY(row.Float("PY")), m_EffectDelay(row.Float("ED")), m_EffectType(row.Enum<VNSceneEffectType>("ET")),
      m_FadeType(row.Enum<VNSpriteFadeType>("FT")), m_Sound(row.Text("SN")),
      m_EffectStretch(row.Enum<VNSceneEffectStretch>("ES")), m_EffectDuration(FadeDuration(m_FadeType))
{
}

float VNSceneEffectData::FadeDuration(VNSpriteFadeType fade)
{
    using enum VNSpriteFadeType;
    switch (fade)
    {
    case None:
    case Normal:
    case Invert:
    case Vibrate: return 0;
    case Shake:
    case ShakeOut: return FADEANIM_DURATION_SHAKE;
    case FadeIn:
    case FadeOut:
    case ZoomOutFadeOut:
    case ZoomOutFadeIn:
    case ZoomInFadeOut:
    case ZoomInFadeIn: return FADEANIM_DURATION_FADE;
    case DoubleFadeOut: return 2 * FADEANIM_DURATION_FADE;
    case FadeInOut: return FADEANIM_DURATION_FADEINOUT;
    default: return FADEANIM_DURATION_MOVE;
    }
}

VNSceneCharData::VNSceneCharData(const TableRow& row)
    : m_Order(row.Int("CO")), m_CharacterID(row.Int("ID")), m_CharacterType(row.Enum<VNSceneCharType>("CT")),
      m_CharacterPos(row.Enum<VNSceneCharPos>("CP")), m_FadeType(row.Enum<VNSpriteFadeType>("FT"))
{
}

VNSceneMapEffectData::VNSceneMapEffectData(const TableRow& row)
    : m_EffectPosition(row.Int("EP")), m_StatusType(row.Int("ST")),
      m_Color(MakeColor(Stories().GetMapTypeColor(m_StatusType)))
{
}

Color VNSceneMapEffectData::MakeColor(std::string_view text)
{
    const std::string_view digits = text.substr(0, text.size() == 8 ? 8 : 6);
    const char* end = digits.data() + digits.size();
    uint32_t rgba = 0;
    if (digits.size() < 6 || std::from_chars(digits.data(), end, rgba, 16).ptr != end)
    {
        if (!text.empty())
            Log::Warning(Format("VNSceneMapEffectData color change exception {0}", text));
        return {0, 0, 0, 0};
    }
    if (digits.size() == 6)
        rgba = rgba << 8 | 0xFF;
    return {uint8_t(rgba >> 24), uint8_t(rgba >> 16), uint8_t(rgba >> 8), uint8_t(rgba)};
}

VNSceneRewardData::VNSceneRewardData(const TableRow& row)
    : CommonRewardBase(row.Enum<QuestRewardType>("RT"), row.Long("RC"))
{
    m_RewardTarget = row.Int("TG");
    m_ReplaceTarget = row.Int("RTG");
}

VNSceneData::VNSceneData(const TableRow& row)
{
    m_ID = row.Int("SceneID");
    m_SceneMode = row.Enum<VNSceneMode>("SM");
    m_Title = row.Text("TN");
    m_BGSprite = row.Text("BI");
    m_BGEffectType = row.Int("BE");
    m_BGSound = row.Text("BS");
    ReadMap(row);
    ReadContents(row);
    ReadSpeaker(row);
    m_BranchDataDict =
        ReadIfListed<VNSceneBranchData>(row, "BL", &VNSceneBranchData::m_ID, "VNSceneData::AddBranchData");
    m_EffectDataDict =
        ReadIfListed<VNSceneEffectData>(row, "EL", &VNSceneEffectData::m_Order, "VNSceneData::AddEffectData");
    m_CharDataDict =
        ReadIfListed<VNSceneCharData>(row, "CL", &VNSceneCharData::m_Order, "VNSceneData::AddCharacterData");
    m_RewardDataDict =
        ReadIfListed<VNSceneRewardData>(row, "RL", &VNSceneRewardData::m_RewardType, "VNSceneData::AddRewardData");
}

void VNSceneData::ReadMap(const TableRow& row)
{
    m_MapBundleType = row.Enum<VNMapResType>("MB");
    m_MapBGSprite = row.Text("MN");
    m_MapStartPosX = row.Int("SX");
    m_MapStartPosY = row.Int("SY");
    m_MapEndPosX = row.Int("EX");
    m_MapEndPosY = row.Int("EY");
    m_MapMoveTime = row.Float("MT");
    m_MapStartScale = row.Float("MSS");
    m_MapEndScale = row.Float("MES");
    m_MapScaleTime = row.Float("MST");
    if (row.Has("ML"))
        for (const TableRow& marker : row.List("ML"))
            m_MapEffectDataList.emplace_back(marker);
}

void VNSceneData::ReadContents(const TableRow& row)
{
    m_Content1 = StringUtil::ProcessWidgetText(row.Text("C1"));
    m_Content2 = StringUtil::ProcessWidgetText(row.Text("C2"));
    m_Content3 = StringUtil::ProcessWidgetText(row.Text("C3"));
    m_ContentBGName = row.Text("CB");
    m_ContentEffect1Type = row.Int("CE1");
    m_ContentEffect2Type = row.Int("CE2");
    m_ContentEffect3Type = row.Int("CE3");
    m_ContentNextTime = row.Float("CN");
}

void VNSceneData::ReadSpeaker(const TableRow& row)
{
    m_HeroID = row.Int("HI");
    if (const Ptr<HeroUnitData> hero = m_HeroID == 0 ? nullptr : DM::Inst().GetHeroUnitData(m_HeroID))
    {
        m_HeroName = hero->Name();
        m_HeroSprite = hero->m_ProfileSpriteName;
    }
    else
        m_HeroName = row.Text("HN");
    m_HeroSpriteExtend = row.Text("HS");
    m_HeroFGName = row.Text("HF");
    m_HeroShowEffectType = row.Int("HSE");
    m_HeroEffectName = row.Text("HE");
    m_HeroEffectPosX = row.Float("HEX");
    m_HeroEffectPosY = row.Float("HEY");
}

Ptr<VNSceneBranchData> VNSceneData::GetBranchData(int id) const
{
    return m_BranchDataDict.Get(id, "VNSceneData::GetBranchData");
}

std::vector<Ptr<VNSceneEffectData>> VNSceneData::GetEffectDataList(VNSceneEffectType layer) const
{
    return Where(m_EffectDataDict, [&](const VNSceneEffectData& effect) { return effect.m_EffectType == layer; });
}

Ptr<VNSceneCharData> VNSceneData::Narrator() const
{
    for (const auto& [order, character] : m_CharDataDict)
        if (character->m_CharacterType == VNSceneCharType::Narrator)
            return character;
    return nullptr;
}

std::string VNSceneData::NarratorName() const
{
    const Ptr<VNSceneCharData> narrator = Narrator();
    return narrator ? StringUtil::NameOrNothing(Stories().GetCharacterData(narrator->m_CharacterID)) : "";
}

std::vector<Ptr<CommonRewardBase>> VNSceneData::GetCommonRewardDataList() const
{
    const auto rewards = Sorted(m_RewardDataDict.Values());
    return {rewards.begin(), rewards.end()};
}
