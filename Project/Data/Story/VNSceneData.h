#pragma once
// One scene of a story, and what happens in it. In the server's form the keys are short, and a missing one is 0 or
// empty. Place and music stay for later scenes. All else ends with its own: what shall stay is repeated in the next.

#include "Engine/Core/Geometry.h"
#include "Project/Data/Common/CommonRewardBase.h"
#include "Project/Data/Common/Record.h"

struct VNSceneBranchData
{
    explicit VNSceneBranchData(const TableRow& row);

    std::string Content() const { return FormatText(m_ContentFmID); }

    int m_ID; // 0 is the way on when there is no choice
    int m_NextSceneID;
    int64_t m_NextBattleLongID;
    int64_t m_ContentFmID;
};

struct VNSceneEffectData
{
    static constexpr float FADEANIM_DURATION_SHAKE = 0.8f;
    static constexpr float FADEANIM_DURATION_FADE = 0.7f;
    static constexpr float FADEANIM_DURATION_MOVE = 0.6f;
    static constexpr float FADEANIM_DURATION_FADEINOUT = 1.5f;

    explicit VNSceneEffectData(const TableRow& row);
    // In seconds; persons come and go at the same pace.
    static float FadeDuration(GLEnum::VNSpriteFadeType fade);

    int m_Order;
    std::string m_EffectSprite;
    float m_EffectPosX;
    float m_EffectPosY;
    float m_EffectDelay; // seconds
    GLEnum::VNSceneEffectType m_EffectType;
    GLEnum::VNSpriteFadeType m_FadeType;
    std::string m_Sound;
    GLEnum::VNSceneEffectStretch m_EffectStretch;
    float m_EffectDuration; // of its coming or going
};

struct VNSceneCharData
{
    explicit VNSceneCharData(const TableRow& row);

    int m_Order;
    int m_CharacterID;
    GLEnum::VNSceneCharType m_CharacterType;
    GLEnum::VNSceneCharPos m_CharacterPos;
    GLEnum::VNSpriteFadeType m_FadeType;
};

// A marker on the story's map.
struct VNSceneMapEffectData
{
    explicit VNSceneMapEffectData(const TableRow& row);

    // From "RRGGBB" or "RRGGBBAA"; anything else is clear.
    static Color MakeColor(std::string_view text);

    int m_EffectPosition;
    int m_StatusType;
    Color m_Color;
};

struct VNSceneRewardData : CommonRewardBase
{
    explicit VNSceneRewardData(const TableRow& row);
};

struct VNSceneData
{
    explicit VNSceneData(const TableRow& row);

    // It asks something of the player or gives something, so the server logs it.
    bool IsEventScene() const { return m_SceneMode != GLEnum::VNSceneMode::MoveNext || BranchCount() > 1; }
    bool IsAutoNext() const { return m_ContentNextTime >= 0; }
    const std::string& HeroSprite() const { return m_HeroSpriteExtend.empty() ? m_HeroSprite : m_HeroSpriteExtend; }

    int BranchCount() const { return int(m_BranchDataDict.Count()); }
    Ptr<VNSceneBranchData> GetBranchData(int id) const;
    Ptr<VNSceneBranchData> GetFirstBranchData() const { return m_BranchDataDict.Get(0); }
    std::vector<Ptr<VNSceneBranchData>> GetBranchDataList() const { return m_BranchDataDict.Values(); }
    std::vector<Ptr<VNSceneEffectData>> GetEffectDataList() const { return m_EffectDataDict.Values(); }
    std::vector<Ptr<VNSceneEffectData>> GetEffectDataList(GLEnum::VNSceneEffectType layer) const;
    std::vector<Ptr<VNSceneCharData>> GetCharacterDataList() const { return m_CharDataDict.Values(); }
    Ptr<VNSceneCharData> Narrator() const;
    std::string NarratorName() const;
    // Sorted.
    std::vector<Ptr<CommonRewardBase>> GetCommonRewardDataList() const;

    int m_ID = 0;
    GLEnum::VNSceneMode m_SceneMode{};
    std::string m_Title; // a year, perhaps with a month on a second line

    std::string m_BGSprite; // empty: what was shown stays
    int m_BGEffectType = 0; // 1 shakes it up and down, 2 sideways
    std::string m_BGSound;  // empty until a walk through the story has brought the sound of the scene before

    GLEnum::VNMapResType m_MapBundleType{};
    std::string m_MapBGSprite; // empty: no map
    int m_MapStartPosX = 0;
    int m_MapStartPosY = 0;
    int m_MapEndPosX = 0;
    int m_MapEndPosY = 0;
    float m_MapMoveTime = 0;
    float m_MapStartScale = 0;
    float m_MapEndScale = 0;
    float m_MapScaleTime = 0;
    std::vector<VNSceneMapEffectData> m_MapEffectDataList;

    std::string m_Content1;
    std::string m_Content2;
    std::string m_Content3;
    std::string m_ContentBGName;
    int m_ContentEffect1Type = 0;
    int m_ContentEffect2Type = 0;
    int m_ContentEffect3Type = 0;
    float m_ContentNextTime = 0; // seconds until it moves on; negative waits for the player

    // Who speaks
    int m_HeroID = 0;
    std::string m_HeroName;
    std::string m_HeroSprite;
    std::string m_HeroSpriteExtend; // in place of the hero's own portrait
    std::string m_HeroFGName;
    int m_HeroShowEffectType = 0; // 1 enters with a jolt, 2 with a bounce
    std::string m_HeroEffectName;
    float m_HeroEffectPosX = 0;
    float m_HeroEffectPosY = 0;

    Store<int, VNSceneBranchData> m_BranchDataDict;
    Store<int, VNSceneEffectData> m_EffectDataDict;
    Store<int, VNSceneCharData> m_CharDataDict;
    Store<GLEnum::QuestRewardType, VNSceneRewardData> m_RewardDataDict;

private:
    void ReadMap(const TableRow& row);
    void ReadContents(const TableRow& row);
    void ReadSpeaker(const TableRow& row);
};
