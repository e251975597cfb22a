#pragma once

class View;
struct KingdomLandData;

// Fills "ReportResUI" and "DailyResUI" with copies of their hidden "ItemUI", or shows their "MessageLabel".
void ShowVillageYields(View view, const KingdomLandData& village);
