using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A screen's popup for the player's own parts: which operations a part gets, and how the screen follows them.</summary>
public class PartPopup
{
    const float popupOffset = 1.1f;

    readonly OperButtonInfo resolve, starUp, sell, levelUp10, levelUp, lockPart;

    /// <param name="onPartChanged">The level, stars or flags of the shown part have changed.</param>
    /// <param name="onPartsGone">Parts have left the warehouse.</param>
    public PartPopup(Action onPartChanged, Action onPartsGone)
    {
        levelUp10 = new PartInfoOperButtonInfoLevel(10, Changed);
        levelUp = new PartInfoOperButtonInfoLevel(1, Changed);
        lockPart = new PartInfoOperButtonInfoLock(Changed);
        starUp = new PartInfoOperButtonInfoStarUp(Starred);
        sell = new PartInfoOperButtonInfoSell(Gone);
        resolve = new PartInfoOperButtonInfoResolve(Gone);

        void Changed(TavoButton button)
        {
            onPartChanged();
            ((PartInfoOperButton)button).panelPartInfo.Refresh(reload: false);
        }

        void Starred(TavoButton button)
        {
            Changed(button);
            onPartsGone();
        }

        void Gone(TavoButton button)
        {
            PartInfoOperButtonInfoMore.HideMoreList();
            PartInfoPopupWindow.Hide();
            onPartsGone();
        }
    }

    /// <summary>A part on a ship is neither sold nor taken apart.</summary>
    public void Open(PartCellBase cell, object userData = null)
    {
        var part = cell.partData;
        var panel = PartInfoPopupWindow.Show(part, cell.Object.Rect, popupOffset);
        if (!part.isValid) return;

        var allowed = ConfigPartQuality.Get_TypeOperEnable(part.type, part.quality);
        List<OperButtonInfo> basic = [], more = [];
        if (allowed.resolve && !part.isInstalled) basic.Add(resolve);
        if (allowed.starUp) basic.Add(starUp);
        if (allowed.sell && !part.isInstalled) more.Add(sell);

        var prices = PartInfoShowFlag.LevelUpPrice | (part.isInstalled ? PartInfoShowFlag.None : PartInfoShowFlag.SellPrice);
        panel.Show(part, userData, [.. basic, levelUp10, levelUp], [.. more, lockPart], prices);
        cell.MarkSeen();
    }
}
