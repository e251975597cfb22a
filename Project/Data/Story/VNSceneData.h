#pragma once
// One scene of a story, and what happens in it. The server's keys are short, and a missing one means 0 or empty. The
// background or map, and the music, stay until a later scene replaces them. Everything else disappears with its scene,
// unless the next scene repeats it.

#include "Engine/Core/Geometry.h"
#include "Project/Data/Common/CommonRewardBase.h"
#include "Project/Data/Common/Record.h"

struct VNSceneBranchData
{
    explicit VNSceneBranchData(const TableRow& row);

    std::string Content() const { return FormatText(m_ContentFmID); }

    int m_ID; // 0 for the first branch, which is taken if there is no choice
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
    // How many seconds an effect or a character takes to appear or disappear.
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
    float m_EffectDuration; // the seconds that the effect takes to appear or disappear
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

    // Reads "RRGGBB" or "RRGGBBAA". A text that isn't a colour gives a transparent one.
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

    // Whether the scene asks the player for something, gives a reward or ends the story. The server logs such scenes.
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
    // The rewards in display order.
    std::vector<Ptr<CommonRewardBase>> GetCommonRewardDataList() const;

    int m_ID = 0;
    GLEnum::VNSceneMode m_SceneMode{};
    std::string m_Title; // a year, perhaps with a month on a second line

    std::string m_BGSprite; // if empty, the previous background stays
    int m_BGEffectType = 0; // 1 shakes the background up and down, 2 sideways
    std::string m_BGSound;  // if empty, GetNextEventScene fills in the sound of the scene before

    GLEnum::VNMapResType m_MapBundleType{};
    std::string m_MapBGSprite; // if empty, the scene opens no map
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
    float m_ContentNextTime = 0; // seconds until the next scene; if negative, the scene waits for the player

    // The speaker
    int m_HeroID = 0;
    std::string m_HeroName;
    std::string m_HeroSprite;
    std::string m_HeroSpriteExtend; // replaces the hero's own portrait
    std::string m_HeroFGName;
    int m_HeroShowEffectType = 0; // how the portrait appears: 1 with a jolt, 2 with a bounce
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
