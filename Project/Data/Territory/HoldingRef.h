#pragma once

#include "Engine/Core/Ptr.h"

class TerritoryData;

// A link from a record to its holding. If the holding no longer exists, the link is null, and a call through it throws.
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
