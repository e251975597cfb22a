#pragma once

#include "Engine/Core/Ptr.h"

class TerritoryData;

// A record's way back to its holding: see TerritoryData::Link. A view may keep a record longer than its holding lives;
// then this reads as none, and a call through it throws.
class HoldingRef
{
public:
    HoldingRef() = default;
    explicit HoldingRef(Ptr<TerritoryData*> cell) : m_Cell(std::move(cell)) {}

    explicit operator bool() const { return Get() != nullptr; }
    const TerritoryData* Get() const { return m_Cell ? *m_Cell : nullptr; }
    const TerritoryData* operator->() const { return &**this; }
    const TerritoryData& operator*() const { return Existing(); }

private:
    template <class T>
    friend class Edit;

    TerritoryData& Existing() const
    {
        if (!Get())
            throw std::logic_error("a call to a holding that is gone");
        return **m_Cell;
    }

    Ptr<TerritoryData*> m_Cell;
};
