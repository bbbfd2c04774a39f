namespace Lampwarden.Game;

public static class KzDialog
{
    public static KzDialogStage Find(KzDialogCondition condition, int param) => null;
}
