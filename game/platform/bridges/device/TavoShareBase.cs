namespace Lampwarden.Game;

public delegate void ShareResultDelegate(string result);

public class TavoShareInitParams
{
    public ShareResultDelegate onShareSucc, onShareFail;
}

/// <summary>Opens the machine's way of showing friends something.</summary>
public interface ITavoShare
{
    void Init(TavoChlCfg cfg, TavoShareInitParams initParams);
    void Free();
    void Open(string title, string content, string url, string imagePath);
}

/// <summary>Stands where there is nothing to share with.</summary>
public class TavoShareBase : ITavoShare
{
    public virtual void Init(TavoChlCfg cfg, TavoShareInitParams initParams) { }
    public virtual void Free() { }
    public virtual void Open(string title, string content, string url, string imagePath) { }
}
