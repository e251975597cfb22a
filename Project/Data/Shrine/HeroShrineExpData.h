#pragma once
// One of the player's heroes on a shrine's exploration. When it is over he claims its reward, which comes by mail.

#include "Project/Data/Hero/ExternalHeroData.h"

struct CommonCBData;

struct HeroShrineExpData : ExternalHeroData, std::enable_shared_from_this<HeroShrineExpData>
{
    // Called each frame. It claims once the end has passed, and after a pause again while the server has not settled
    // it.
    void Complete();

    int CompareTo(const HeroShrineExpData& other) const;
    bool Equals(const HeroShrineExpData& other) const;
    int64_t GetHashCode() const { return m_ExplorationID; }

    int64_t m_ExplorationID = 0;
    DateTime m_EndTime; // none before the start
    // Compelte while the claim is out; the holding drops one that is Clear.
    GLEnum::ExplorationStatus m_ExplorationStatus = GLEnum::ExplorationStatus::Ready;

private:
    void OnClaimed(const Ptr<CommonCBData>& answer);

    double m_NextClaim = 0; // on the real clock
};
