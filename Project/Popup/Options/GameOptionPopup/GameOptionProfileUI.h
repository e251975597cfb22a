#pragma once

#include "Engine/Scene/Component.h"

// The page of the options for the account, the server and the language.
class GameOptionProfileUI : public Component
{
private:
    void OnCreate() override;
    void OnEnable() override { SetUpdateUIData(); }
    void SetUpdateUIData();

    void AskPassword(Handler<> onRight);
    void EditGameID();
    void OnGameIDEdited(bool isChanged);

    // Deleting the account takes three steps: a warning, the password, and a last question. A player without a password
    // types a given word instead.
    void OnGameIDLeaveBtnClick();
    void GameIDLeaveConfirmCallBack();
    void GameLeaveValidateCheck();
    void OnLeaveWord(bool isEntered, const std::string& word);
    void GameLeaveLastCheck();

    void OnGameLanguageChangeBtnClick();
};
