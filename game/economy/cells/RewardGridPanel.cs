using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A reward in a cell. A tap tells more about it.</summary>
public class RewardGridPanel : Component
{
    public Image imageIcon, imageGridBottom, imageFrame, imageQuality, imageGlow;
    public Text textAmount, textDescShort, textDesc, textName, textUserOther, textStar;
    public bool useQualityColorToText;

    [NotAuthored] public IReward reward { get; set; }
    public string infoStr { get; private set; } = "";

    protected override void Created() => Object.GetOrAdd<Button>().Click += OnClickShowButton;

    public virtual void Show(IReward reward)
    {
        this.reward = reward;
        Refresh();
    }

    public virtual void Refresh()
    {
        Cells.DrawIcon(imageIcon, reward.image, reward.name);
        if (imageGlow != null) imageGlow.Sprite = reward.glow;
        if (imageGridBottom != null) imageGridBottom.Sprite = reward.gridBottom;
        if (imageFrame != null) imageFrame.Sprite = reward.frame;
        Cells.Tint(imageGlow, reward.qualityIconColor);
        Cells.Tint(imageQuality, reward.qualityIconColor);
        WriteAmounts();
        Write(textName, Cells.AsHeading(string.IsNullOrEmpty(reward.userNameText) ? reward.nameText : reward.userNameText));
        Write(textUserOther, reward.userOtherInfo);
        var star = reward is RewardPart part ? part.star : 0;
        Cells.Write(textStar, star >= 1 ? $"+{star}" : "");
        QualityEffectManager.Get(Object.Rect, reward.quality, star);
    }

    /// <summary>Shows anew only what changes with the amount.</summary>
    public virtual void RefreshState() => WriteAmounts();

    void WriteAmounts()
    {
        Cells.Write(textAmount, reward.showDouble ? reward.amountStrForDouble : reward.amountStr);
        Write(textDescShort, reward.showDouble ? reward.shortDescForDouble : reward.shortDesc);
        Write(textDesc, reward.desc);
    }

    void Write(Text text, string content) => Cells.Write(text, content, useQualityColorToText, reward.qualityColor);

    public virtual void OnClickShowButton()
    {
        if (reward == null) return;
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        if (reward is RewardPart { isValid: true } part) Cells.ShowPart(this, part.CreateData().dataPart);
        else if (reward is RewardCustomUnit ship) Cells.ShowPart(this, ship.CreateMainFrameData(), PartInfoShowFlag.MainframeInfo);
        else Explain(withBalance: RewardClazzHelper.IsAmountType(reward.clazz) && reward.clazz != RewardClazz.PlayerBaseExp);
    }

    protected void Explain(bool withBalance) =>
        Explain(withBalance ? Cells.WithBalance(reward.longDesc, reward.balanceTextStr) : reward.longDesc);

    protected void Explain(string text)
    {
        infoStr = text;
        Cells.Explain(this, text);
    }
}

/// <summary>The cell of a reward that is only promised: a part that is still to be drawn is not given away by a tap.</summary>
public class QuestRewardGridPanel : RewardGridPanel
{
    public override void OnClickShowButton()
    {
        if (reward == null) return;
        if (reward is RewardPart { isValid: true, mode: not RewardPartMode.Random } part)
        {
            Cells.ShowPart(this, part.CreateData().dataPart);
            return;
        }
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        // The description of a part that is yet to be drawn is only "Part".
        if (reward is RewardPart { isValid: true, name: "" }) Explain(reward.longDesc + TavoLocalization.Get("PartToBeDrawn"));
        else Explain(withBalance: RewardClazzHelper.IsAmountType(reward.clazz));
    }
}

/// <summary>
/// Beside a reward cell: a tap shows a part that has been made already, or names the reward for a moment. No screen uses it at
/// present.
/// </summary>
public class RewardInfoShowHolder : Component, IPointerClick
{
    RewardGridPanel grid;

    protected override void Created() => grid = Get<RewardGridPanel>();

    public void OnPointerClick(PointerEvent data)
    {
        if (grid.reward is RewardPart part)
        {
            if (part.dataPart != null) Cells.ShowPart(this, part.dataPart);
        }
        else if (grid.reward != null)
        {
            KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
            KzUIUtils.PopText(Object, grid.reward.desc, new Vector2(0, 1.1f));
        }
    }
}
