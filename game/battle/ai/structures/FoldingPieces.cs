using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Pieces of a model that slide out of its middle and back in: a fortress's wings, or its cannons.</summary>
sealed class FoldingPieces(SceneObject body, string prefix)
{
    const float slideSeconds = 1;

    // Where folded pieces lie: in the middle of the model, just under the hull.
    static readonly Vector3 stowed = new(0, 0, 0.01f);

    readonly (SceneObject Piece, Vector3 Place)[] pieces = [.. body.ChildrenWithPrefix(prefix).Select(piece => (piece, piece.LocalPosition))];

    public void SlideOut()
    {
        Rest(isShown: true);
        foreach (var (piece, place) in pieces)
        {
            piece.LocalPosition = stowed;
            piece.MoveLocalTo(place, slideSeconds);
        }
    }

    public void SlideIn()
    {
        foreach (var (piece, _) in pieces)
        {
            Tween.Kill(piece);
            piece.MoveLocalTo(stowed, slideSeconds);
        }
    }

    /// <summary>Puts the pieces in their places at once, without sliding.</summary>
    public void Rest(bool isShown)
    {
        foreach (var (piece, place) in pieces)
        {
            Tween.Kill(piece);
            piece.LocalPosition = place;
            piece.IsOn = isShown;
        }
    }
}
