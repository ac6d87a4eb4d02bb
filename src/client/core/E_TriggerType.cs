/// <summary>The events of <see cref="TriggerManager"/>; scripts know them by number.</summary>
public enum E_TriggerType
{
    on_lua_mgr_clear_begin = 1,
    on_lua_mgr_clear_end = 2,
    on_scene_replace_begin = 3,

    /// <summary>With the names of the scene left and the new one, as an array.</summary>
    on_scene_replace_end = 4,

    on_view_replace_begin = 5,
    on_view_replace_end = 6,
    on_net_disconnet = 7,
    on_net_connected = 8,
    on_net_connect_error = 9,

    /// <summary>The resource patch: -1 when it starts to download, 1 when it is done.</summary>
    on_update = 10,

    /// <summary>With the address of an image that has been stored.</summary>
    on_web_asset_download = 15,

    /// <summary>With the platform's answer to its start; 1 is success.</summary>
    on_platform_InitCallBack = 20,

    /// <summary>Told to the scripts only.</summary>
    on_platform_login = 21,

    /// <summary>Told to the scripts only.</summary>
    on_platform_logout = 22,

    on_verification = 23,

    /// <summary>-1 before the account login is sent, 1 when it succeeded.</summary>
    on_login_server = 24,

    /// <summary>-1 when the game server is being entered, 1 when it let the player in.</summary>
    on_enter_server = 25,

    on_phoneBack = 30,
}
