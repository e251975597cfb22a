#pragma once

class View;
struct KingdomLandData;

// Shows the village's yields per hour in "ReportResUI", and its yields per day in "DailyResUI".
void ShowVillageYields(View view, const KingdomLandData& village);
