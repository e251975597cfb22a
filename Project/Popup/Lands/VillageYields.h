#pragma once

class View;
struct KingdomLandData;

// Fills "ReportResUI" (the yields per report) and "DailyResUI" (the yields per day) with copies of their hidden
// "ItemUI". A part without yields shows its "MessageLabel" instead.
void ShowVillageYields(View view, const KingdomLandData& village);
