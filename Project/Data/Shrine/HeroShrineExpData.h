#pragma once
// One of the player's heroes on the exploration of a shrine. When the exploration ends, the game claims the hero's
// reward, which comes by mail.

#include "Project/Data/Common/Patience.h"
#include "Project/Data/Hero/ExternalHeroData.h"

struct CommonCBData;

struct HeroShrineExpData : ExternalHeroData, std::enable_shared_from_this<HeroShrineExpData>
{
    // Called each frame. Claims the reward when the end time has passed. If the server hasn't finished the exploration
    // yet, the next claim follows after a pause.
    void Complete();

    int CompareTo(const HeroShrineExpData& other) const;
    bool Equals(const HeroShrineExpData& other) const;
    int64_t GetHashCode() const { return m_ExplorationID; }

    int64_t m_ExplorationID = 0;
    DateTime m_EndTime; // none until the exploration has started
    // `Compelte` (spelled like this in the enum) means that a claim is waiting for its reply. `Clear` means that the
    // holding will remove this record.
    GLEnum::ExplorationStatus m_ExplorationStatus = GLEnum::ExplorationStatus::Ready;

private:
    void OnClaimed(const Ptr<CommonCBData>& answer);

    Patience m_Patience;
};
